/*
 * Lists the permits that overlap with one permit. The plain list draws what it is given, in that
 * order, and marks each conflict. The other component splits the overlaps by their conflicts flag
 * and draws the same list for each group, with conflicts in a danger notice and the rest in a fold
 * under a warning.
 */
import { useTranslation } from 'react-i18next'
import { TranslatedText } from '@/core/TranslatedText'
import { DotLine } from '@/ui/DotLine'
import { Emphasis } from '@/ui/Emphasis'
import { Fold } from '@/ui/Fold'
import { FromTo } from '@/ui/FromTo'
import { Notice } from '@/ui/Notice'
import type { Permit } from '../permitRecords'
import type { PermitPage } from '../usePermitPage'
import type { PermitPart } from './PermitCard'

/** Other permits whose work may meet this one's. */
export function Overlaps({ overlaps, page }: { overlaps: Permit['overlaps']; page: PermitPage }) {
  const { t } = useTranslation('permits')
  return (
    <ul>
      {overlaps.map((other) => (
        <li key={other.id}>
          <DotLine>
            {other.conflicts && <Emphasis tone="danger">{t('trigger.SIMOPS_CONFLICT')}</Emphasis>}
            {other.permitNumber}
            {t(`type.${other.permitType}`)}
            {t(`status.${other.status}`)}
            {other.area && <TranslatedText text={other.area} />}
            <FromTo {...page.period(other)} />
          </DotLine>
        </li>
      ))}
    </ul>
  )
}

/** For whoever signs: what the work may not meet stands open, and first. */
export function OverlapsAhead({ permit: { overlaps }, page }: PermitPart) {
  const { t } = useTranslation('permits')
  // The two filters are exact opposites, so each overlap lands in one group, and an empty group
  // draws no notice. With 2 conflicts and 4 others, the conflicts are open and the others start
  // folded under the number 4; with 3 others, their fold would start open too.
  const conflicts = overlaps.filter((other) => other.conflicts)
  const others = overlaps.filter((other) => !other.conflicts)
  return (
    <>
      {conflicts.length > 0 && (
        <Notice tone="danger">
          <Overlaps overlaps={conflicts} page={page} />
        </Notice>
      )}
      {others.length > 0 && (
        <Notice tone="warning">
          {/* A long list would push what else is read here off a phone's screen. */}
          <Fold title={t('overlapsTitle')} summary={others.length} startsOpen={others.length <= 3}>
            <Overlaps overlaps={others} page={page} />
          </Fold>
        </Notice>
      )}
    </>
  )
}
