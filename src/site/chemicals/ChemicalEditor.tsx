import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { EditorForm, type EditorManner } from '@/core/EditorForm'
import { AttachmentsCard } from '@/organisation/AttachmentsCard'
import { Chips } from '@/ui/Chips'
import { FileInput } from '@/ui/FileInput'
import { FormField } from '@/ui/FormField'
import { FormGrid } from '@/ui/FormGrid'
import { sent, textsOf } from '@/ui/formTexts'
import { optionsOf } from '@/ui/optionsOf'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import { TickField } from '@/ui/TickField'
import { useFields } from '@/ui/useFields'
import { registersRepository } from '@/registers/registersRepository'
import { GHS_PICTOGRAMS, SIGNAL_WORDS, type Chemical } from '@/registers/siteRecords'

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

export function ChemicalEditor({ chemical, projects, ...manner }: ChemicalEditorProps) {
  const { t } = useTranslation('registers')
  const organizationId = useAuth().profile?.organizationId ?? ''
  const [id, setId] = useState(chemical.id ?? null)
  const { values, field } = useFields(textsOf(FIELDS, chemical), 'chemical-')
  const [pictograms, setPictograms] = useState<string[]>(chemical.ghsPictograms ?? [])
  const [hasLabel, setLabel] = useState(chemical.labelInPlace ?? false)
  const [sds, setSds] = useState<File | null>(null)
  const save = () =>
    registersRepository.saveChemical({
      organizationId,
      id,
      file: sds,
      onRecord: setId,
      fields: {
        ...sent(values, ['signalWord', 'projectId', 'sdsRevisionDate', 'authorityNotifiedAt']),
        ghsPictograms: pictograms,
        labelInPlace: hasLabel,
      },
    })
  return (
    <EditorForm
      {...manner}
      subject="chemical"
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
        <TickField
          name="chemical-label"
          label={t('chemicals.label')}
          isTicked={hasLabel}
          onChange={setLabel}
        />
      </FormGrid>
      <FormField label={t('chemicals.pictograms')}>
        <Chips
          name="pictogram"
          label={t('chemicals.pictograms')}
          options={GHS_PICTOGRAMS.map((code) => ({
            value: code,
            label: `${code} ${t(`chemicals.ghs.${code}`)}`,
          }))}
          chosen={pictograms}
          onToggle={(code) =>
            setPictograms(
              pictograms.includes(code)
                ? pictograms.filter((other) => other !== code)
                : [...pictograms, code],
            )
          }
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
