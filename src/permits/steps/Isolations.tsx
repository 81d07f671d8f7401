/*
 * Lists each isolation linked to a permit in a notice, one line apiece, completed from the plans
 * the page holds.
 */
import { useTranslation } from 'react-i18next'
import { TranslatedParts } from '@/core/TranslatedParts'
import { Notice } from '@/ui/Notice'
import type { PermitPart } from '../card/PermitCard'
import type { Permit } from '../permitRecords'

/** What is locked away for the work, and where its locks hang: those of another pump protect nobody. */
export function Isolations({ permit: { isolations }, page }: PermitPart) {
  const { t } = useTranslation('permits')
  const inFull = ({ id, title }: Permit['isolations'][number]) => {
    const plan = page.plans.find((one) => one.id === id)
    // A plan the page does not hold still shows under the title kept on the permit, so no linked
    // isolation drops out of the list.
    if (!plan) return title
    const points = plan.points.flatMap(({ tag, location }) => [tag, location])
    // Empty fields fall away with their separator: a point "MCC-7" without a location ends the
    // line as "MCC-7".
    return [plan.title, plan.area, ...points].filter(Boolean).join(' · ')
  }
  return (
    isolations.length > 0 && (
      <Notice tone="info" title={t('iso.permitTitle')}>
        <ul>
          {isolations.map((plan) => (
            <li key={plan.id}>
              <TranslatedParts text={inFull(plan)} />
            </li>
          ))}
        </ul>
      </Notice>
    )
  )
}
