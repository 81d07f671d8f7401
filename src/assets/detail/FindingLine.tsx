/*
 * Renders one finding with its facts, photographs and corrective actions, and opens the forms that
 * act on it. A single state says which form is shown, so closing the finding and raising an action
 * cannot stand open together, and while one does, the buttons that lead to them are gone. The
 * remaining props are gathered in card and passed on whole, which gives the forms and the action
 * lines the shared action and the reload.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { entered } from '@/core/entered'
import { formatShortDate } from '@/core/formatShortDate'
import { TranslatedText } from '@/core/TranslatedText'
import { Button } from '@/ui/Button'
import { DotLine } from '@/ui/DotLine'
import { Line, Lines } from '@/ui/Lines'
import { StatusBadge } from '@/ui/StatusBadge'
import type { AssetDocument } from '../assetRecords'
import { ActionLine } from './ActionLine'
import { nameIn, type RaisedFinding } from './assetFile'
import { DefectPhotos } from './DefectPhotos'
import { CloseFindingForm, NewActionForm } from './FindingForms'
import type { AssetCardProps } from './LoadedAsset'

interface FindingLineProps extends AssetCardProps {
  finding: RaisedFinding
  /**
   * Those of this finding alone, whereas pictures may hold the addresses of other findings'
   * photographs too.
   */
  photos: AssetDocument[]
  /** The photographs' addresses by their paths. */
  pictures: Record<string, string>
}

export function FindingLine({ finding, photos, pictures, ...card }: FindingLineProps) {
  const { t, i18n } = useTranslation(['assetPages', 'assets', 'hseRegisters'])
  // null means that no form is shown. Both forms get close, which returns to null and so brings
  // the buttons back if the finding is still open.
  const [form, setForm] = useState<'action' | 'closure' | null>(null)
  const close = () => setForm(null)
  const { severity, status, description, defectCategory, dueDate } = finding
  // Decides over more than the buttons. An open finding has its severity as the badge, with
  // category and repair date beside it if they are set. Otherwise the badge gives the status, the
  // severity becomes plain text and those two drop out, so a CRITICAL finding that is CLOSED reads
  // Closed, then Critical.
  const isOpen = status === 'OPEN'
  return (
    <Line
      end={
        isOpen &&
        !form && (
          <>
            <Button size="sm" variant="ghost" onClick={() => setForm('action')}>
              + {t('detail.createCapa')}
            </Button>
            <Button size="sm" variant="ghost" onClick={() => setForm('closure')}>
              {t('detail.closeFinding')}
            </Button>
          </>
        )
      }
    >
      <strong>
        <TranslatedText text={description} />
      </strong>
      {finding.notes && <TranslatedText as="div" text={finding.notes} />}
      <DotLine>
        {isOpen ? (
          <StatusBadge status={severity}>{t(`assets:severity.${severity}`)}</StatusBadge>
        ) : (
          <StatusBadge status={status}>{t(`assets:findingStatus.${status}`)}</StatusBadge>
        )}
        {!isOpen && t(`assets:severity.${severity}`)}
        {isOpen && defectCategory && t(`hseRegisters:inspection.categories.${defectCategory}`)}
        {isOpen &&
          dueDate &&
          `${t('hseRegisters:inspection.repairBy')} ${formatShortDate(dueDate, i18n.language)}`}
        {formatShortDate(finding.createdAt, i18n.language)}
        {`${t('fields.responsibleUserId')}: ${nameIn(card.file.people)(finding.responsibleUserId)}`}
        {finding.closureNote && (
          <>
            {t('detail.closureNote')}: <TranslatedText text={finding.closureNote} />
          </>
        )}
        {finding.closedAt &&
          entered({ by: nameIn(card.file.people)(finding.closedBy), at: finding.closedAt, on: null })}
      </DotLine>
      <DefectPhotos photos={photos} pictures={pictures} action={card.action} />
      {finding.actions.length > 0 && (
        <Lines>
          {finding.actions.map((done) => (
            <ActionLine key={done.id} {...card} done={done} />
          ))}
        </Lines>
      )}
      {form === 'action' && <NewActionForm {...card} finding={finding} onClose={close} />}
      {form === 'closure' && <CloseFindingForm {...card} finding={finding} onClose={close} />}
    </Line>
  )
}
