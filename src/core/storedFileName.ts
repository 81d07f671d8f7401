/** The file's name, in which characters that storage refuses or drops are replaced, such as Arabic letters. */
export const storedFileName = (name: string) => name.replace(/[^\w!\-.*'() &$@=;:+,]/g, '_') || 'file'
