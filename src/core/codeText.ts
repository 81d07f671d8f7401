import i18next from 'i18next'

/** What a stored code is called in the interface language. One that has no text shows as it is stored. */
export function codeText(namespace: string, group: string, code: string): string {
  const text: unknown = i18next.getResource(i18next.language, namespace, `${group}.${code}`)
  return typeof text === 'string' ? text : code
}
