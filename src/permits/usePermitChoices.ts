import { apart } from '@/core/apart'
import { useShownTexts } from '@/core/useShownTexts'
import type { PermitLine } from './permitRecords'

/** Permits as they are called where one is chosen: "PTW-2031-004 · Grid C4", the place in the reader's language. */
export function usePermitChoices<Listed extends Pick<PermitLine, 'permitNumber' | 'area'>>(
  permits: Listed[],
) {
  const areas = useShownTexts(permits.map(({ area }) => area ?? ''))
  return permits.map((permit, place) => ({
    ...permit,
    name: [permit.permitNumber, areas[place] ?? ''].map(apart).filter(Boolean).join(' · '),
  }))
}
