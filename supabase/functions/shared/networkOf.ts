/**
 * The network that a request comes from. The gateway writes the first header itself, and adds the last address of the
 * second; whatever the caller wrote there does not count. Of the long addresses, a household has all with the same first
 * 56 bits.
 */
export function networkOf({ headers }: Request): string {
  const address =
    headers.get('cf-connecting-ip') ?? headers.get('x-forwarded-for')?.split(',').at(-1)?.trim() ?? ''
  return address.includes(':')
    ? address
        .split(':', 4)
        .join(':')
        .replace(/[^:]{1,2}$/, '')
    : address
}
