import { useTranslation } from 'react-i18next'
import { formatShortDate } from '@/core/formatShortDate'
import { TranslatedText } from '@/core/TranslatedText'
import { Button } from '@/ui/Button'
import { DotLine } from '@/ui/DotLine'
import { Line } from '@/ui/Lines'
import { StatusBadge } from '@/ui/StatusBadge'
import { CAPA_TRANSITIONS, correctiveActionService, type CorrectiveAction } from '../correctiveActionService'
import { nameIn } from './assetFile'
import type { AssetCardProps } from './LoadedAsset'

/** What is done about a defect, with the moves that are open to it. */
export function ActionLine({
  file,
  action: running,
  reload,
  done,
}: AssetCardProps & { done: CorrectiveAction }) {
  const { t, i18n } = useTranslation(['assetPages', 'assets'])
  const { id, title, status, assignedUserId, dueDate } = done
  return (
    <Line
      end={CAPA_TRANSITIONS[status].map((next) => (
        <Button
          key={next}
          size="xs"
          variant="ghost"
          loading={running.busy === `${id} ${next}`}
          onClick={() =>
            running.run(`${id} ${next}`, () => correctiveActionService.move(id, next), {
              failed: t('actionError'),
              done: reload,
            })
          }
        >
          {t(`capaAction.${next}`)}
        </Button>
      ))}
    >
      {t('detail.capa')}:{' '}
      <strong>
        <TranslatedText text={title} />
      </strong>
      <DotLine>
        <StatusBadge status={status}>{t(`assets:capaStatus.${status}`)}</StatusBadge>
        {nameIn(file.people)(assignedUserId)}
        {dueDate && formatShortDate(dueDate, i18n.language)}
      </DotLine>
    </Line>
  )
}
