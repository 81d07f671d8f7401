/*
 * Records the equipment a worker receives, with one signature for all the lines. Worker and lines
 * live in the editor's values, while the drawing stays in the pad and is read only on saving. Each
 * edit puts a new lines array into the editor; on saving, toIssued turns the text of each line
 * into what the service takes.
 */
import { Plus, X } from 'lucide-react'
import { useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { EditorForm, type EditorManner } from '@/core/EditorForm'
import { fail } from '@/core/serviceResult'
import { SignaturePad, type SignaturePadHandle } from '@/core/SignaturePad'
import { useEditor } from '@/core/useEditor'
import { todayIsoDate } from '@/organisation/useOrgLists'
import { AddButton } from '@/ui/AddButton'
import { IconButton } from '@/ui/IconButton'
import { Note } from '@/ui/Note'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import { PPE_ITEMS, type PpeIssueLine } from '@/registers/fieldRecords'
import { hseRegistersService } from '@/registers/hseRegistersService'
import type { WorkerOption } from '../useWorkerOptions'
import styles from './protectiveEquipment.module.css'

/**
 * Every value is text because the inputs hold text; toIssued converts them. The same object may
 * stand in several places of the list, so a line must be copied and never changed in place.
 */
const LINE = { item: 'HELMET', itemName: '', quantity: '1', size: '', replacementDue: '' }
/**
 * The form starts with one line, and the remove button shows only when there are more, so the list
 * never becomes empty.
 */
const NOTHING = { workerId: '', lines: [LINE] }

/**
 * A quantity of '3' becomes 3, while '', '0' or text that is no number becomes 1. An empty
 * replacement date goes out as null, and every line gets the day of saving as its day of issue.
 */
const toIssued = ({ quantity, replacementDue, ...line }: typeof LINE): PpeIssueLine => ({
  ...line,
  quantity: Number(quantity) || 1,
  replacementDue: replacementDue || null,
  issuedAt: todayIsoDate(),
})

interface IssueFormProps extends EditorManner {
  workers: WorkerOption[]
}

/** What a worker is given, and the signature for it. */
export function IssueForm({ workers, ...manner }: IssueFormProps) {
  const { t } = useTranslation('hseRegisters')
  const organizationId = useAuth().profile?.organizationId ?? ''
  const pad = useRef<SignaturePadHandle>(null)
  const editor = useEditor('ppe', null, NOTHING, 'ppe-')
  const { change, field: textField } = editor
  const { workerId, lines } = editor.values
  // The place is part of the input's name because each line repeats the same fields: field(1,
  // 'size') is named 'ppe-size-1'. The place must lie within lines.
  const field = (place: number, name: keyof typeof LINE) => ({
    name: `ppe-${name}-${place}`,
    label: t(`ppe.${name}`),
    value: lines[place]![name],
    // Only the line at this place is copied with its new value; the other lines keep their objects
    // and their order.
    onChange: ({ target }: { target: { value: string } }) =>
      change({ lines: lines.with(place, { ...lines[place]!, [name]: target.value }) }),
  })

  async function handleSave() {
    // The pad is asked first, so that without a signature nothing is sent and the editor gets a
    // failed result with its own message. Choosing another worker mounts a new pad through its
    // key, so the blob belongs to the worker who is chosen now.
    const signature = await pad.current!.toBlob()
    if (!signature) return fail(t('signatureRequired'))
    return hseRegistersService.issuePpe({ organizationId, workerId, signature, lines: lines.map(toIssued) })
  }

  return (
    <EditorForm
      {...manner}
      editor={editor}
      outlivesCancel
      isComplete={workerId !== ''}
      saveLabel={t('save')}
      save={handleSave}
      failed={t('saveError')}
    >
      {workers.length === 0 && <Note>{t('ppe.noWorkers')}</Note>}
      <SelectField
        {...textField('workerId')}
        label={t('ppe.worker')}
        options={[{ value: '', label: t('ppe.chooseWorker') }, ...workers]}
      />
      {lines.map((line, place) => (
        // Nothing but its place tells one new line from another.
        <div key={place} role="group" aria-label={String(place + 1)} className={styles.line}>
          <SelectField
            {...field(place, 'item')}
            options={PPE_ITEMS.map((item) => ({ value: item, label: t(`ppe.items.${item}`) }))}
          />
          {line.item === 'OTHER' && <TextField {...field(place, 'itemName')} />}
          <TextField {...field(place, 'quantity')} type="number" />
          <TextField {...field(place, 'size')} />
          <TextField {...field(place, 'replacementDue')} type="date" />
          {lines.length > 1 && (
            <IconButton
              small
              label={t('ppe.removeLine')}
              onClick={() => change({ lines: lines.toSpliced(place, 1) })}
            >
              <X size={16} aria-hidden />
            </IconButton>
          )}
        </div>
      ))}
      <div>
        <AddButton onClick={() => change({ lines: [...lines, LINE] })}>
          <Plus size={14} aria-hidden />
          {t('ppe.addLine')}
        </AddButton>
      </div>
      <SignaturePad
        // One worker's signature is not another's.
        key={workerId}
        ref={pad}
        label={t('ppe.workerSigns')}
        clearLabel={t('clearSignature')}
      />
    </EditorForm>
  )
}
