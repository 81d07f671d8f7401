import i18next from 'i18next'
import { foldText } from '@/core/words'
import { NAV_ITEMS } from '@/shell/navigation'
import { subjectOf } from './spoken'
import { assistantTokens, overlapScore } from './words'

export interface PageLink {
  label: string
  to: string
}

interface PageEntry extends PageLink {
  /** Its name, and what else people call it. */
  words: string
}

/** Pages that the sidebar does not name. */
const EXTRA_ASSISTANT_PAGES = {
  dashboard: '/dashboard',
  newTask: '/tasks/new',
  newAsset: '/assets/new',
  qrList: '/assets/qr',
  raLibrary: '/risk-assessments/library',
  assetTemplates: '/assets/templates',
} as const

/** Every page that can be opened by its name, in the language of the screen. */
function buildPageIndex(): PageEntry[] {
  const t = i18next.getFixedT(null, ['assistant', 'shell'])
  const synonyms: Record<string, string> = t('synonyms', { returnObjects: true })
  const entryOf = (id: string, label: string, to: string) => ({
    label,
    to,
    words: `${label} ${synonyms[id] ?? ''}`,
  })
  return [
    ...Object.entries(EXTRA_ASSISTANT_PAGES).map(([id, to]) =>
      entryOf(id, t(`pages.${id as keyof typeof EXTRA_ASSISTANT_PAGES}`), to),
    ),
    ...NAV_ITEMS.map(({ id, labelKey, path }) => entryOf(id, t(`shell:${labelKey}`), path)),
  ]
}

const isSameWord = (one: string, other: string) => one === other

/** The page that a text speaks of. Of several that fit as well, the first one that has its very words, then the one called so. */
export function bestPage(text: string, threshold = 0.5): PageLink | null {
  const tokens = subjectOf(text)
  const [best] = buildPageIndex()
    .map((page) => ({
      page,
      score: overlapScore(tokens, page.words),
      literal: overlapScore(tokens, page.words, isSameWord),
      named: overlapScore(assistantTokens(page.label), tokens.join(' ')),
    }))
    .toSorted(
      (one, other) => other.score - one.score || other.literal - one.literal || other.named - one.named,
    )
  return best && best.score > 0 && best.score >= threshold ? best.page : null
}

/** Pages for what somebody is typing. */
export function findPages(query: string, limit = 6): PageLink[] {
  const tokens = subjectOf(query)
  if (tokens.length === 0) return []
  const folded = foldText(query)
  return buildPageIndex()
    .map(({ label, to, words }) => ({
      page: { label, to },
      score: overlapScore(tokens, words) + Number(foldText(label).includes(folded)),
    }))
    .filter(({ score }) => score >= 0.5)
    .toSorted((one, other) => other.score - one.score)
    .slice(0, limit)
    .map(({ page }) => page)
}
