/** Goes to a permit's head, which says how it stands: after a step, another button would be under the finger. */
export const showPermit = (id: string) =>
  document.getElementById(`permit-${id}`)?.scrollIntoView({ block: 'start' })
