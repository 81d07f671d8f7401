import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { EditorForm } from '@/core/EditorForm'
import { formatShortDate } from '@/core/formatShortDate'
import { TranslatedText } from '@/core/TranslatedText'
import { Button } from '@/ui/Button'
import { DotLine } from '@/ui/DotLine'
import { Line } from '@/ui/Lines'
import { StatusBadge } from '@/ui/StatusBadge'
import { TextField } from '@/ui/TextField'
import { useFields } from '@/ui/useFields'
import type { AssetDocument, AssetFinding } from '../assetRecords'
import { assetService } from '../assetService'
import { nameIn } from './assetFile'
import { DefectPhotos } from './DefectPhotos'
import type { AssetCardProps } from './LoadedAsset'

interface FindingLineProps extends AssetCardProps {
  finding: AssetFinding
  photos: AssetDocument[]
  /** The photographs' addresses by their paths. */
  pictures: Record<string, string>
}

type FindingFormProps = AssetCardProps & { finding: AssetFinding; onClose: () => void }

function CloseFindingForm({ finding, action, reload, onClose }: FindingFormProps) {
  const { t } = useTranslation('assetPages')
  const { values, field } = useFields({ closureNote: '' })
  const note = values.closureNote.trim()
  return (
    <EditorForm
      action={action}
      subject={finding.id}
      isComplete={note !== ''}
      saveLabel={t('detail.closeFinding')}
      save={() => assetService.closeFinding(finding.id, note)}
      failed={t('actionError')}
      onSaved={reload}
      onClose={onClose}
    >
      <TextField {...field('closureNote')} label={t('detail.closureNote')} required />
    </EditorForm>
  )
}

export function FindingLine({ finding, photos, pictures, ...card }: FindingLineProps) {
  const { t, i18n } = useTranslation(['assetPages', 'assets', 'hseRegisters'])
  const [isClosing, setClosing] = useState(false)
  const { severity, status, description, defectCategory, dueDate } = finding
  const isOpen = status === 'OPEN'
  return (
    <Line
      end={
        isOpen &&
        !isClosing && (
          <Button size="sm" variant="ghost" onClick={() => setClosing(true)}>
            {t('detail.closeFinding')}
          </Button>
        )
      }
    >
      <strong>
        <TranslatedText text={description} />
      </strong>
      <DotLine>
        {isOpen ? (
          <StatusBadge status={severity}>{t(`assets:severity.${severity}`)}</StatusBadge>
        ) : (
          <StatusBadge status={status}>{t(`assets:findingStatus.${status}`)}</StatusBadge>
        )}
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
      </DotLine>
      <DefectPhotos photos={photos} pictures={pictures} action={card.action} />
      {isClosing && <CloseFindingForm {...card} finding={finding} onClose={() => setClosing(false)} />}
    </Line>
  )
}
