/*
 * Edits a stored chemical or takes down a new one, with its safety data sheet as a file beside the
 * fields. useEditor holds the values and the changes to them, save passes the changes to
 * registersRepository, and EditorForm decides when save is called. The file and the id live in
 * states of their own outside the editor, so the form has to bring them together with the changes
 * when it saves.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { EditorForm, type EditorManner } from '@/core/EditorForm'
import { useEditor } from '@/core/useEditor'
import { AttachmentsCard } from '@/organisation/endingCards'
import { Chips } from '@/ui/Chips'
import { FileInput } from '@/ui/FileInput'
import { FormField } from '@/ui/FormField'
import { FormGrid } from '@/ui/FormGrid'
import { sent, textsOf } from '@/ui/formTexts'
import { optionsOf } from '@/ui/optionsOf'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import { toggled } from '@/ui/toggled'
import { TickField } from '@/ui/TickField'
import { registersRepository } from '@/registers/registersRepository'
import { GHS_PICTOGRAMS, SIGNAL_WORDS, type Chemical } from '@/registers/siteRecords'

/**
 * What the form holds as text, the quantity and the dates included. The pictograms and the label
 * tick are no texts and are added where the editor is set up. The literal types let field accept
 * exact names instead of any string.
 */
const FIELDS = [
  'name',
  'tradeName',
  'casNumber',
  'supplier',
  'signalWord',
  'hazardStatements',
  'storageLocation',
  'maxQuantity',
  'quantityUnit',
  'projectId',
  'sdsRevisionDate',
  'authorityNotifiedAt',
  'notes',
] as const

interface ChemicalEditorProps extends EditorManner {
  /** A new one has no id yet. */
  chemical: Partial<Chemical>
  projects: { id: string; name: string; status: string }[]
}

/**
 * Keeps the chemical and the projects for itself and passes the remaining props, those of
 * EditorManner, on to EditorForm as they are.
 */
export function ChemicalEditor({ chemical, projects, ...manner }: ChemicalEditorProps) {
  const { t } = useTranslation('registers')
  const organizationId = useAuth().profile?.organizationId ?? ''
  // Null for a new chemical until the repository reports its id through onRecord. A further save
  // from the same form then names that record instead of asking for a new one. The attachments go
  // by chemical.id, not by this state, so they stay hidden until the parent hands in a stored
  // chemical.
  const [id, setId] = useState(chemical.id ?? null)
  // A new chemical has neither pictograms nor a label mark. Starting from an empty list and false
  // gives the chips and the tick a value from the first render.
  const editor = useEditor(
    'chemical',
    chemical.id,
    {
      ...textsOf(FIELDS, chemical),
      ghsPictograms: (chemical.ghsPictograms ?? []) as string[],
      labelInPlace: chemical.labelInPlace ?? false,
    },
    'chemical-',
  )
  const { values, change, field, tick, changes } = editor
  // A press on a chip hands this list and the code to toggled, and the result goes back into the
  // editor as a change, so it counts like a typed one.
  const { ghsPictograms } = values
  // Holds a newly picked file only; null means that none was picked, not that the chemical has no
  // sheet.
  const [sds, setSds] = useState<File | null>(null)
  // Reads id and file as they are at the render in which it is called, and hands over the changes,
  // not all values.
  const save = () =>
    registersRepository.saveChemical({
      organizationId,
      id,
      file: sds,
      onRecord: setId,
      fields: sent(changes, ['signalWord', 'projectId', 'sdsRevisionDate', 'authorityNotifiedAt']),
    })
  // The editor knows nothing of the file, so isUnchanged is overridden: a picked sheet alone makes
  // the form count as changed. The name is the one condition for being complete, and a name of
  // nothing but spaces is trimmed to an empty text and does not meet it.
  return (
    <EditorForm
      {...manner}
      editor={{ ...editor, isUnchanged: editor.isUnchanged && !sds }}
      isComplete={values.name.trim() !== ''}
      save={save}
      failed={t('saveError')}
    >
      <FormGrid columns={3}>
        <TextField {...field('name')} label={t('chemicals.name')} required />
        <TextField {...field('tradeName')} label={t('chemicals.tradeName')} />
        <TextField {...field('casNumber')} label={t('chemicals.cas')} placeholder="0000-00-0" />
        <TextField {...field('supplier')} label={t('chemicals.supplier')} />
        <SelectField
          {...field('signalWord')}
          label={t('chemicals.signalWord')}
          options={[
            { value: '', label: '—' },
            ...SIGNAL_WORDS.map((word) => ({ value: word, label: t(`chemicals.signal.${word}`) })),
          ]}
        />
        <TextField
          {...field('hazardStatements')}
          label={t('chemicals.hazardStatements')}
          placeholder="H225, H319"
        />
        <TextField {...field('storageLocation')} label={t('chemicals.storage')} />
        <TextField {...field('maxQuantity')} type="number" label={t('chemicals.maxQuantity')} />
        <TextField {...field('quantityUnit')} label={t('chemicals.unit')} placeholder="L / kg" />
        <SelectField
          {...field('projectId')}
          label={t('project')}
          options={optionsOf(projects, { none: '—', current: chemical.projectId })}
        />
        <TextField {...field('sdsRevisionDate')} type="date" label={t('chemicals.sdsRevision')} />
        <FileInput
          name="sds"
          label={t('chemicals.sds')}
          accept="application/pdf,image/*"
          allowCamera
          value={sds}
          onChange={setSds}
        />
        <TextField {...field('authorityNotifiedAt')} type="date" label={t('chemicals.authorityNotified')} />
        <TextField {...field('notes')} label={t('notes')} />
        <TickField {...tick('labelInPlace')} label={t('chemicals.label')} />
      </FormGrid>
      <FormField label={t('chemicals.pictograms')}>
        <Chips
          name="pictogram"
          label={t('chemicals.pictograms')}
          options={GHS_PICTOGRAMS.map((code) => ({
            value: code,
            label: `${code} ${t(`chemicals.ghs.${code}`)}`,
          }))}
          chosen={ghsPictograms}
          onToggle={(code) => change({ ghsPictograms: toggled(ghsPictograms, code) })}
        />
      </FormField>
      {chemical.id && (
        <AttachmentsCard
          folds
          entity="CHEMICAL"
          entityId={chemical.id}
          title={t('chemicals.files')}
          prefix={chemical.name}
        />
      )}
    </EditorForm>
  )
}
