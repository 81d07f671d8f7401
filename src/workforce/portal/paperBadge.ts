/** The badge of a paper's or a certificate's state, as the portal shows it. */
export function paperBadge(state: string) {
  if (state === 'EXPIRED') return 'EXPIRED'
  return state === 'EXPIRING' ? 'EXPIRING_SOON' : 'VALID'
}
