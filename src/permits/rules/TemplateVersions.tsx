/*
 * Saves numbered versions of a permit type's form and compares two of them, or one with the
 * current state. Versions holds the chosen type, the note for a new version and the two ends of
 * the comparison, and loads the list again whenever the type changes. Saving goes through act and
 * reloads that list, while comparing goes through show and puts its answer in local state.
 * Differences then draws the answer, using the label function it is handed.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import { formatShortDate } from '@/core/formatShortDate'
import { isArabic } from '@/core/translations'
import { useLoaded } from '@/core/useLoaded'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { DotLine } from '@/ui/DotLine'
import { Fold } from '@/ui/Fold'
import { FormGrid } from '@/ui/FormGrid'
import { FromTo } from '@/ui/FromTo'
import { Note } from '@/ui/Note'
import { SaveButton } from '@/ui/SaveButton'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import { permitRepository, type TemplateComparison } from '../permitRepository'
import { PERMIT_TYPES, type PermitType } from '@/work/permitTypes'
import type { PermitPage } from '../usePermitPage'

/** A type's form and rules as they were on a day, and what has changed since. */
export const TemplateVersions = ({ page }: { page: PermitPage }) => {
  const { t } = useTranslation('permits')
  return (
    <Fold heading="h2" title={t('versions.title')}>
      <Versions page={page} />
    </Fold>
  )
}

function Versions({ page: { act, show, busy } }: { page: PermitPage }) {
  const { t, i18n } = useTranslation('permits')
  const [type, setType] = useState<PermitType>('HOT_WORK')
  // A note of nothing but spaces counts as a change for the save button, yet keeps it disabled.
  const [note, setNote] = useState('')
  // An empty string means that no version is chosen, and it keeps the compare button disabled.
  const [from, setFrom] = useState('')
  // '0' stands for the current state and is sent as the number 0.
  const [to, setTo] = useState('0')
  // The type is kept beside the answer because the select can change while a comparison is under
  // way. An answer for HOT_WORK that arrives after another type was chosen is stored, but not
  // drawn, as its type differs from the one selected.
  const [compared, setCompared] = useState<{ type: PermitType; comparison: TemplateComparison } | null>(null)
  // The type is listed as a dependency, so choosing another one loads that type's versions.
  const { value, reload } = useLoaded(() => permitRepository.templateVersions(type), [type])
  const versions = value ?? []
  // Selects work with strings, so version 3 becomes the value '3' with the label 'v3'; it is
  // turned back into a number when compared.
  const numbers = versions.map(({ version }) => ({ value: String(version), label: `v${version}` }))
  // If the text in the reader's language is empty, the other language is used. This needs || and
  // not ??, which would let an empty string through.
  const label = ({ section, textAr, textEn }: TemplateComparison['added'][number]) =>
    `${codeText('permits', 'section', section)}: ${isArabic(i18n.language) ? textAr || textEn : textEn || textAr}`

  return (
    <>
      <Note>{t('versions.hint')}</Note>
      <FormGrid columns={2}>
        <SelectField
          name="version-type"
          label={t('versions.type')}
          value={type}
          options={PERMIT_TYPES.map((one) => ({ value: one, label: t(`type.${one}`) }))}
          onChange={({ target }) => {
            setType(target.value as PermitType)
            // The old comparison is dropped at once, so it does not come back when the same type
            // is chosen again.
            setCompared(null)
          }}
        />
        <TextField
          name="version-note"
          label={t('versions.note')}
          value={note}
          onChange={({ target }) => setNote(target.value)}
        />
      </FormGrid>
      <ButtonRow>
        <SaveButton
          isChanged={note !== ''}
          disabled={note.trim() === ''}
          loading={busy === 'version'}
          onClick={() =>
            act(
              'version',
              () => permitRepository.saveTemplateVersion(type, note),
              () => {
                // Cleared only after the save, in the callback, so that the text is still there if
                // the save fails. The promise of the reload is returned to act.
                setNote('')
                return reload()
              },
            )
          }
        >
          {t('versions.save')}
        </SaveButton>
      </ButtonRow>
      <ul>
        {versions.map((version) => (
          <li key={version.version}>
            <DotLine>
              {`v${version.version}`}
              <bdi>{version.note}</bdi>
              {t('versions.items', { count: version.items })}
              <bdi>{version.by}</bdi>
              {formatShortDate(version.createdAt, i18n.language)}
            </DotLine>
          </li>
        ))}
      </ul>
      {versions.length > 0 && (
        <>
          <FormGrid columns={2}>
            <SelectField
              name="version-from"
              label={t('versions.from')}
              value={from}
              options={[{ value: '', label: '—' }, ...numbers]}
              onChange={({ target }) => setFrom(target.value)}
            />
            <SelectField
              name="version-to"
              label={t('versions.to')}
              value={to}
              options={[{ value: '0', label: t('versions.current') }, ...numbers]}
              onChange={({ target }) => setTo(target.value)}
            />
          </FormGrid>
          <ButtonRow>
            <Button
              variant="ghost"
              disabled={from === ''}
              loading={busy === 'compare'}
              onClick={() =>
                show('compare', async () => {
                  // The disabled button matters here: Number('') is 0, so an unchosen start would
                  // be sent as the current state.
                  const answer = await permitRepository.compareTemplates(type, Number(from), Number(to))
                  // On a failure the earlier comparison is left standing, and the answer goes back
                  // to show either way. The type is the one from the moment of the click, the same
                  // that was sent.
                  if (answer.success) setCompared({ type, comparison: answer.data })
                  return answer
                })
              }
            >
              {t('versions.compare')}
            </Button>
          </ButtonRow>
        </>
      )}
      {compared?.type === type && <Differences comparison={compared.comparison} label={label} />}
    </>
  )
}

/**
 * The label function comes from Versions, which knows the language, and it accepts entries of
 * added, removed and both sides of changed.
 */
interface DifferencesProps {
  comparison: TemplateComparison
  label: (item: TemplateComparison['added'][number]) => string
}

function Differences({ comparison, label }: DifferencesProps) {
  const { t } = useTranslation('permits')
  const { added, removed, changed, policyChanges } = comparison
  // The versions count as the same only if all four lists are empty; a changed rule alone, with
  // equal questions, is already a difference.
  const isSame = [added, removed, changed, policyChanges].every(({ length }) => length === 0)
  // A plus marks what was added, a minus what was removed and a tilde what reads differently. The
  // values of a rule pass through String because React draws nothing for a bare false or null, so
  // a change from true to false would lose its second half.
  return (
    <>
      {isSame && <p>{t('versions.same')}</p>}
      <ul>
        {added.map((item) => (
          <li key={label(item)}>+ {label(item)}</li>
        ))}
        {removed.map((item) => (
          <li key={label(item)}>− {label(item)}</li>
        ))}
        {changed.map(({ before, after }) => (
          <li key={label(after)}>
            ~ <FromTo from={label(before)} to={label(after)} />
          </li>
        ))}
        {policyChanges.map(({ rule, before, after }) => (
          <li key={rule}>
            {`${t('versions.rule')} ${codeText('permits', 'versions.rules', rule)}: `}
            <FromTo from={String(before)} to={String(after)} />
          </li>
        ))}
      </ul>
      <Note>{t('versions.noEffect')}</Note>
    </>
  )
}
