/** How bad a hazard is on the scale of 25: severity times likelihood, each from 1 to 5. */
export type RiskLevel = 'LOW' | 'MEDIUM' | 'HIGH'

type Rating = number | null | undefined

/** None as long as one of both is missing. */
export function riskLevel(severity: Rating, likelihood: Rating): RiskLevel | null {
  if (!severity || !likelihood) return null
  const score = severity * likelihood
  return score >= 10 ? 'HIGH' : score >= 5 ? 'MEDIUM' : 'LOW'
}

interface LevelColours {
  background: string
  text: string
}

/** On screens. */
export const riskLevelPalette: Record<RiskLevel, LevelColours> = {
  LOW: { background: '#C6EFCE', text: '#14532d' },
  MEDIUM: { background: '#FFEB9C', text: '#713f12' },
  HIGH: { background: '#FFC7CE', text: '#7f1d1d' },
}

/** On paper, where a copy in grey still has to tell them apart. */
export const workbookLevelPalette: Record<RiskLevel, LevelColours> = {
  LOW: { background: '#92D050', text: '#000000' },
  MEDIUM: { background: '#FFFF00', text: '#000000' },
  HIGH: { background: '#FF0000', text: '#FFFFFF' },
}
