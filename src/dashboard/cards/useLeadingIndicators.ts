import { fetchLeadingIndicators } from './sectionsService'
import { useAnswer } from './useAnswer'

/** The leading indicators of the last days; nothing until they are there. */
export const useLeadingIndicators = (days: number) => useAnswer(fetchLeadingIndicators, days)
