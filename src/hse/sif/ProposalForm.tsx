/*
 * Lets somebody propose a SIF classification for an incident or an observation, starting from the
 * one it would replace if there is one. The editor keeps every value in the form's own shape, with
 * severities as text, and sends them through sifRepository.propose. The potential severity also
 * drives the SIF tick: choosing 4 or 5 sets it and shows a note. Critical controls are loaded
 * here, and only active ones can be picked.
 */
import { useTranslation } from 'react-i18next'
import { EditorForm, type EditorManner } from '@/core/EditorForm'
import { textIn } from '@/core/translations'
import { useLoaded } from '@/core/useLoaded'
import { useEditor } from '@/core/useEditor'
import { criticalControlRepository } from '@/planning/criticalControlRepository'
import { FormGrid } from '@/ui/FormGrid'
import { Note } from '@/ui/Note'
import { SelectField } from '@/ui/SelectField'
import { Textarea } from '@/ui/Textarea'
import { TextField } from '@/ui/TextField'
import { TickField } from '@/ui/TickField'
import {
  CONTROL_INVOLVEMENTS,
  type Severity,
  type SifClassification,
  type SifProposal,
  sifRepository,
  type SifSource,
} from './sifRepository'

/**
 * The empty choice of both optional lists; its value matches the empty text by which SifProposal
 * marks "none".
 */
const NONE = { value: '', label: '—' }

interface ProposalFormProps extends EditorManner {
  sourceType: SifSource
  sourceId: string
  /** What it takes the place of. */
  sif: SifClassification | null
}

/** How bad it was and could have been, with a reason of its own each time. */
export function ProposalForm({ sourceType, sourceId, sif, ...manner }: ProposalFormProps) {
  const { t, i18n } = useTranslation(['sif', 'hsePages'])
  // The form can be used before this has loaded: until then the control list holds only the empty
  // choice.
  const controls = useLoaded(() => criticalControlRepository.list())
  // Takes over the earlier classification except its rationale, which starts empty so that every
  // proposal needs a reason written anew. Without an earlier one the severities start at 0 actual
  // and 1 potential, the lowest choice each list offers. Numbers become text because select values
  // are text.
  const editor = useEditor<SifProposal>(`sif-${sourceId}`, null, {
    actualSeverity: String(sif?.actualSeverity ?? 0),
    potentialSeverity: String(sif?.potentialSeverity ?? 1),
    sifPotential: sif?.sifPotential ?? false,
    materialUnwantedEvent: sif?.materialUnwantedEvent ?? '',
    criticalControlId: sif?.criticalControlId ?? '',
    controlInvolvement: sif?.controlInvolvement ?? '',
    rationale: '',
  })
  const { values, change, tick } = editor
  // Keeps the editor's binding but overrides the input name, adding the source's id so that forms
  // for several sources do not share names: the rationale of source 9 is sif-r-9. The boolean
  // sifPotential is excluded, since it is bound through tick.
  const field = (name: Exclude<keyof SifProposal, 'sifPotential'>, letter: string) => ({
    ...editor.field(name),
    name: `sif-${letter}-${sourceId}`,
  })
  // Follows the current choice, so the note goes away when the severity is lowered below 4. The
  // tick does not: going from 2 to 4 sets sifPotential, and going back to 3 adds nothing to the
  // change, which leaves it set until somebody unticks it. It can also be unticked at 4 or 5.
  const isGrave = Number(values.potentialSeverity) >= 4
  // Builds the choices from the given level up to 5: severities(0) gives six, severities(1) gives
  // five, so a potential severity of 0 cannot be chosen.
  const severities = (from: number) =>
    ([0, 1, 2, 3, 4, 5] as Severity[])
      .filter((severity) => severity >= from)
      .map((severity) => ({ value: String(severity), label: t(`severity.${severity}`) }))

  return (
    <EditorForm
      {...manner}
      editor={editor}
      saveLabel={t('propose')}
      isComplete={values.rationale.trim() !== ''}
      save={() => sifRepository.propose(sourceType, sourceId, values)}
      failed={t('hsePages:saveError')}
    >
      <FormGrid columns={2}>
        <SelectField {...field('actualSeverity', 'a')} label={t('actual')} options={severities(0)} />
        <SelectField
          {...field('potentialSeverity', 'p')}
          label={t('potential')}
          options={severities(1)}
          onChange={({ target }) =>
            change({
              potentialSeverity: target.value,
              ...(Number(target.value) >= 4 && { sifPotential: true }),
            })
          }
        />
        <TextField {...field('materialUnwantedEvent', 'm')} label={t('mue')} />
        <SelectField
          {...field('criticalControlId', 'c')}
          label={t('control')}
          options={[
            NONE,
            ...(controls.value ?? [])
              .filter(({ status }) => status === 'ACTIVE')
              .map(({ id, code, titleEn, titleAr }) => ({
                value: id,
                label: `${code} · ${textIn(i18n.language, titleEn, titleAr)}`,
              })),
          ]}
        />
        <SelectField
          {...field('controlInvolvement', 'i')}
          label={t('involvementLabel')}
          options={[
            NONE,
            ...CONTROL_INVOLVEMENTS.map((value) => ({ value, label: t(`involvement.${value}`) })),
          ]}
        />
      </FormGrid>
      <TickField {...tick('sifPotential')} name={`sif-s-${sourceId}`} label={t('sifCheck')} />
      {isGrave && <Note>{t('suggestion')}</Note>}
      <Textarea {...field('rationale', 'r')} label={t('rationale')} required />
    </EditorForm>
  )
}
