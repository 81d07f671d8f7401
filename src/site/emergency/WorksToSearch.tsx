/*
 * Lists the permits under which people may still be at work, as a warning notice. Each entry links
 * to its permit and names the place and the people; below it Air adds the last measurement and
 * Rescue the way to bring people out, where the permit has them.
 */
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { formatMoment } from '@/core/formatMoment'
import { recordPage } from '@/core/recordPages'
import { TranslatedParts } from '@/core/TranslatedParts'
import { TranslatedText } from '@/core/TranslatedText'
import { DotLine } from '@/ui/DotLine'
import { Emphasis } from '@/ui/Emphasis'
import { Notice } from '@/ui/Notice'
import { PhoneNumber } from '@/ui/PhoneNumber'
import type { WorkToSearch } from './rollCallService'

/**
 * Readings are shown with the moment they were taken, for they tell of the air at that time and
 * not of now.
 */
function Air({ air: { isBad, testedAt, readings } }: { air: NonNullable<WorkToSearch['air']> }) {
  const { i18n } = useTranslation()
  // Built once for both cases, so bad air differs only in its emphasis and shows the same readings
  // and time.
  const line = (
    <DotLine>
      {readings}
      {formatMoment(testedAt, i18n.language, 'short')}
    </DotLine>
  )
  return <div>{isBad ? <Emphasis tone="danger">{line}</Emphasis> : line}</div>
}

/**
 * Each part may be absent and then leaves no empty label behind. Contact and phone share a line: a
 * name without a number still gets it, and so does a number without a name.
 */
function Rescue({ plan, equipment, contact, phone }: NonNullable<WorkToSearch['rescue']>) {
  const { t } = useTranslation('records')
  return (
    <>
      {plan && (
        <div>
          {t('rollcall.rescue.plan')}: <TranslatedText text={plan} />
        </div>
      )}
      {equipment && (
        <div>
          {t('rollcall.rescue.equipment')}: <TranslatedText text={equipment} />
        </div>
      )}
      {(contact || phone) && (
        <div>
          {t('rollcall.rescue.phone')}: <bdi>{contact}</bdi> {phone && <PhoneNumber text={phone} />}
        </div>
      )}
    </>
  )
}

/** Where else people may be, and what whoever looks for them there has to know. */
export function WorksToSearch({ works }: { works: WorkToSearch[] }) {
  // A permit that names nobody stays in the list and says so, since somebody may be there all the
  // same.
  const { t } = useTranslation('records')
  return (
    <Notice tone="warning" title={t('rollcall.works')}>
      <ul>
        {works.map(({ id, permit, place, people, air, rescue }) => (
          <li key={id}>
            <DotLine>
              <Link to={recordPage('PERMIT', id)!}>{permit}</Link>
              <TranslatedParts text={place} />
              {people.length > 0 ? people : t('rollcall.nobodyNamed')}
            </DotLine>
            {air && <Air air={air} />}
            {rescue && <Rescue {...rescue} />}
          </li>
        ))}
      </ul>
    </Notice>
  )
}
