/** Pasted text can bring signs that XML cannot hold, and that make a file unreadable. */
// oxlint-disable-next-line no-control-regex -- these are what is looked for
const UNSEEN = /[\u0000-\u0008\u000b\u000c\u000e-\u001f\ufffe\uffff]/g

export const withoutUnseen = (text: string) => text.replace(UNSEEN, '')
