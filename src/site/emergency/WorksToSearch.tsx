import { useTranslation } from 'react-i18next'
import { formatMoment } from '@/core/formatMoment'
import { TranslatedParts } from '@/core/TranslatedParts'
import { DotLine } from '@/ui/DotLine'
import { Emphasis } from '@/ui/Emphasis'
import { Notice } from '@/ui/Notice'
import type { WorkToSearch } from './rollCallService'

function Air({ air: { isBad, testedAt, readings } }: { air: NonNullable<WorkToSearch['air']> }) {
  const { i18n } = useTranslation()
  const line = (
    <DotLine>
      {readings}
      {formatMoment(testedAt, i18n.language, 'short')}
    </DotLine>
  )
  return <div>{isBad ? <Emphasis tone="danger">{line}</Emphasis> : line}</div>
}

/** Where else people may be, and what whoever looks for them there has to know. */
export function WorksToSearch({ works }: { works: WorkToSearch[] }) {
  const { t } = useTranslation('records')
  return (
    <Notice tone="warning" title={t('rollcall.works')}>
      <ul>
        {works.map(({ permit, place, people, air }) => (
          <li key={permit}>
            <DotLine>
              {permit}
              <TranslatedParts text={place} />
              {people.length > 0 ? people : t('rollcall.nobodyNamed')}
            </DotLine>
            {air && <Air air={air} />}
          </li>
        ))}
      </ul>
    </Notice>
  )
}
