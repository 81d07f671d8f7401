import { useTranslation } from 'react-i18next'
import { useGoverningLimits } from '@/limits/useGoverningLimits'
import { NotLoaded } from '@/ui/NotLoaded'
import { Notice } from '@/ui/Notice'
import type { PermitType } from '@/work/permitTypes'
import type { PermitDetails } from '../permitRecords'
import { doubtsAboutNumbers, LIMITED_BY } from './doubtsAboutNumbers'

interface NumberDoubtsProps {
  type: PermitType
  details: PermitDetails
  /** Whose limits count. */
  projectId?: string | null
  /** A card says nothing of limits that could not be loaded: "Stop work" would move away from the finger. */
  isOnCard?: boolean
}

const Doubts = ({ texts }: { texts: string[] }) =>
  texts.map((text) => (
    <Notice key={text} tone="danger">
      {text}
    </Notice>
  ))

function LimitedDoubts({
  activity,
  type,
  details,
  projectId,
  isOnCard,
}: NumberDoubtsProps & { activity: NonNullable<(typeof LIMITED_BY)[PermitType]> }) {
  const { t } = useTranslation('common')
  const { values, failed, tryAgain } = useGoverningLimits(activity, projectId)
  return (
    <>
      {failed && !isOnCard && <NotLoaded onTryAgain={tryAgain}>{t('limitsNotLoaded')}</NotLoaded>}
      <Doubts texts={doubtsAboutNumbers(type, details, values)} />
    </>
  )
}

/** What is wrong with the numbers of a permit's form, also while somebody types them. */
export function NumberDoubts(props: NumberDoubtsProps) {
  const activity = LIMITED_BY[props.type]
  if (activity) return <LimitedDoubts {...props} activity={activity} />
  return <Doubts texts={doubtsAboutNumbers(props.type, props.details, {})} />
}
