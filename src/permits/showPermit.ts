import { showEntry } from '@/ui/showEntry'

/** Goes to a permit's head after a step: another button would be under the finger. */
export const showPermit = (id: string) => showEntry(document.getElementById(`permit-${id}`))
