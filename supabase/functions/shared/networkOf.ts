/**
 * The network that a request comes from. The gateway writes the first header itself, and adds the last address of the
 * second; whatever the caller wrote there does not count. Everybody has a whole network of the long addresses.
 */
export function networkOf({ headers }: Request): string {
  const address =
    headers.get('cf-connecting-ip') ?? headers.get('x-forwarded-for')?.split(',').at(-1)?.trim() ?? ''
  return address.includes(':') ? address.split(':', 4).join(':') : address
}
