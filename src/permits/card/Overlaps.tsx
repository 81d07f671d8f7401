import { useTranslation } from 'react-i18next'
import { TranslatedText } from '@/core/TranslatedText'
import { DotLine } from '@/ui/DotLine'
import { FromTo } from '@/ui/FromTo'
import type { Permit } from '../permitRecords'
import type { PermitPage } from '../usePermitPage'

/** Other permits whose work may meet this one's. */
export function Overlaps({ overlaps, page }: { overlaps: Permit['overlaps']; page: PermitPage }) {
  const { t } = useTranslation('permits')
  return (
    <ul>
      {overlaps.map((other) => (
        <li key={other.id}>
          <DotLine>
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
