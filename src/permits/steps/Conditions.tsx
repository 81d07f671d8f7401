import { useTranslation } from 'react-i18next'
import { formatMoment } from '@/core/formatMoment'
import { TranslatedParts } from '@/core/TranslatedParts'
import { DotLine } from '@/ui/DotLine'
import { Notice } from '@/ui/Notice'
import type { Permit } from '../permitRecords'

/** What those wrote who have let this work go on: whoever does so next, or works there, reads it. */
export function Conditions({ permit: { conditions } }: { permit: Permit }) {
  const { i18n } = useTranslation()
  return (
    conditions.length > 0 && (
      <Notice tone="warning">
        <ul>
          {conditions.map(({ typed, saidBy, saidAt, beside }) => (
            <li key={`${saidAt} ${typed}`}>
              <DotLine>
                <TranslatedParts text={typed} />
                {beside}
                {saidBy}
                {formatMoment(saidAt, i18n.language, 'short')}
              </DotLine>
            </li>
          ))}
        </ul>
      </Notice>
    )
  )
}
