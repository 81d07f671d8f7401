/*
 * Shows one checklist item as a group of fields, with buttons to move or remove it. It keeps no
 * state of its own: each edit goes up as a change of one field, and the parent merges it and
 * passes the new item back down. Its place and the number of items decide the numbering and which
 * buttons can be used.
 */
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Divider } from '@/ui/Divider'
import { FormGrid } from '@/ui/FormGrid'
import { goAlong } from '@/ui/goAlong'
import { Note } from '@/ui/Note'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import { TickField } from '@/ui/TickField'
import { ANSWER_TYPES, blockingOf, ITEM_IMPACTS } from '../assetRecords'
import type { TemplateItemDraft } from '../templateService'

interface TemplateItemFieldsProps {
  /**
   * Ends every field name, so that the fields of different items do not share one. It stays the
   * same when the item moves.
   */
  id: string
  item: TemplateItemDraft
  /**
   * Counts from zero; the label shows one more, so place 0 reads '1.'.
   */
  place: number
  count: number
  /**
   * Gets only the field that changed; the receiver must keep the others.
   */
  onChange: (changes: Partial<TemplateItemDraft>) => void
  /**
   * -1 moves towards the start of the list, 1 towards its end.
   */
  onMove: (by: 1 | -1) => void
  /**
   * Offered only while there are at least two items, so the last one cannot be removed.
   */
  onRemove: () => void
}

export function TemplateItemFields(props: TemplateItemFieldsProps) {
  const { id, item, place, count, onChange, onMove, onRemove } = props
  const { t } = useTranslation('assetPages')
  // The group is named after the item, or after its number while the name is empty. The casts on
  // the two selects hold because their options come from ANSWER_TYPES and ITEM_IMPACTS. The note
  // appears as soon as blockingOf gives 'onlyRecorded' for the current values, so it follows each
  // edit. With three items, place 0 cannot move up and place 2 cannot move down; the parent's move
  // relies on these limits.
  return (
    <div role="group" aria-label={item.name || String(place + 1)}>
      {place > 0 && <Divider />}
      <FormGrid>
        <TextField
          name={`name-${id}`}
          label={`${place + 1}. ${t('templates.itemNameEn')}`}
          value={item.name}
          onChange={({ target }) => onChange({ name: target.value })}
        />
        <TextField
          name={`nameAr-${id}`}
          label={t('templates.itemNameAr')}
          value={item.nameAr}
          onChange={({ target }) => onChange({ nameAr: target.value })}
        />
        <SelectField
          name={`answer-${id}`}
          label={t('templates.answerType')}
          value={item.answerType}
          options={ANSWER_TYPES.map((value) => ({ value, label: t(`answerType.${value}`) }))}
          onChange={({ target }) => onChange({ answerType: target.value as TemplateItemDraft['answerType'] })}
        />
        <SelectField
          name={`impact-${id}`}
          label={t('templates.impact')}
          value={item.impact}
          options={ITEM_IMPACTS.map((value) => ({ value, label: t(`impact.${value}`) }))}
          onChange={({ target }) => onChange({ impact: target.value as TemplateItemDraft['impact'] })}
        />
      </FormGrid>
      {blockingOf(item) === 'onlyRecorded' && <Note>{t('impact.onlyRecorded')}</Note>}
      <FormGrid columns={3} gap="sm">
        <TickField
          name={`required-${id}`}
          label={t('templates.required')}
          isTicked={item.isRequired}
          onChange={(isRequired) => onChange({ isRequired })}
        />
        <TickField
          name={`evidence-${id}`}
          label={t('templates.evidenceRequired')}
          isTicked={item.evidenceRequired}
          onChange={(evidenceRequired) => onChange({ evidenceRequired })}
        />
        <TickField
          name={`certificate-${id}`}
          label={t('templates.certificateRequired')}
          isTicked={item.certificateRequired}
          onChange={(certificateRequired) => onChange({ certificateRequired })}
        />
      </FormGrid>
      <ButtonRow>
        <Button
          size="sm"
          variant="ghost"
          aria-label={t('templates.moveUp')}
          disabled={place === 0}
          onClick={(event) => goAlong(event, () => onMove(-1))}
        >
          ↑
        </Button>
        <Button
          size="sm"
          variant="ghost"
          aria-label={t('templates.moveDown')}
          disabled={place === count - 1}
          onClick={(event) => goAlong(event, () => onMove(1))}
        >
          ↓
        </Button>
        {count > 1 && (
          <Button size="sm" variant="ghost" onClick={onRemove}>
            {t('templates.removeItem')}
          </Button>
        )}
      </ButtonRow>
    </div>
  )
}
