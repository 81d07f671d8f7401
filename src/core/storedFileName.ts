/** A file's own name with only the characters replaced that storage refuses, as it does Arabic letters, or drops. */
export const storedFileName = (name: string) => name.replace(/[^\w!\-.*'() &$@=;:+,]/g, '_') || 'file'
