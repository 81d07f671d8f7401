/*
 * Shows the checks of the given sections as numbered questions, each with a choice of answers and,
 * where the answer calls for it, a field for a note or a link. It keeps no state: answers are read
 * from the form and handed back to it, so a click shows only once the form has changed. What can
 * be linked comes from the page (isolation plans, other permits) and from the wizard's list of
 * changes.
 */
import { useTranslation } from 'react-i18next'
import { textIn } from '@/core/translations'
import { Choice } from '@/ui/Choice'
import { Note } from '@/ui/Note'
import { Question, Questions } from '@/ui/Question'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import { changeOptions } from '../changeOptions'
import { type CheckSection, isDanger, isLive, type Permit, type PermitCheck } from '../permitRecords'
import type { PermitPage } from '../usePermitPage'
import type { PermitForm } from './usePermitForm'
import type { WizardLists } from './useWizardLists'

/**
 * Sections in which a "NO" must say what is done instead. A "NO" to a QUESTION or a HAZARD asks
 * for nothing more.
 */
const NEEDS_ALTERNATIVE = ['PRECAUTION', 'PPE', 'CHECK']

interface CheckQuestionsProps {
  permit: Permit
  sections: readonly CheckSection[]
  form: PermitForm
  page: PermitPage
  changes: WizardLists['changes']
  disabled: boolean
}

/** The questions of some sections of a permit's form. */
export function CheckQuestions({ permit, sections, form, page, changes, disabled }: CheckQuestionsProps) {
  const { t, i18n } = useTranslation('permits')
  // The order is that of the sections passed in, not that of the checks. A check without a section
  // counts as CONTROL; the filter further down must use the same fallback, or such a check would
  // open a section and then be missing from it.
  const shown = sections.filter((section) =>
    permit.checks.some((check) => (check.section ?? 'CONTROL') === section),
  )
  if (shown.length === 0) return <Note>{t('wizard.noItems')}</Note>

  /** What a yes can be linked to. */
  const linksFor = ({ requiresLink }: PermitCheck) => {
    if (requiresLink === 'ISOLATION_PLAN') {
      return page.plans
        .filter(({ status }) => status !== 'RELEASED')
        .map(({ id, name, status }) => ({ value: id, label: `${name} (${t(`iso.status.${status}`)})` }))
    }
    if (requiresLink === 'MOC') return changeOptions(changes)
    // Any other value of requiresLink is a permit type. A check that requires COLD_WORK, say,
    // would offer the live permits of that type, without the one being written.
    return page.permits
      .filter((other) => other.permitType === requiresLink && other.id !== permit.id && isLive(other.status))
      .map((other) => ({ value: other.id, label: `${other.permitNumber} (${t(`status.${other.status}`)})` }))
  }

  const linkLabel = (requires: NonNullable<PermitCheck['requiresLink']>) =>
    requires === 'ISOLATION_PLAN' || requires === 'MOC'
      ? t(`wizard.link.${requires}`)
      : t('wizard.link.PERMIT', { type: t(`type.${requires}`) })

  return shown.map((section) => (
    <section key={section}>
      <strong>{t(`section.${section}`)}</strong>
      <Questions>
        {permit.checks
          .filter((check) => (check.section ?? 'CONTROL') === section)
          .map((check, place) => {
            const { answer, note, linkedId } = form.answerOf(check)
            const text = textIn(i18n.language, check.textEn, check.textAr)
            const options = section === 'CONTROL' ? (['DONE', 'NA'] as const) : (['YES', 'NO'] as const)
            const needsNote = answer === 'NO' && NEEDS_ALTERNATIVE.includes(section)
            // Only a hazard that was confirmed can be linked. The link may stay empty: its first
            // option, with the value '', puts it off until later.
            const takesLink = answer === 'YES' && section === 'HAZARD' && check.requiresLink
            const more =
              needsNote || takesLink ? (
                <>
                  {needsNote && (
                    <TextField
                      name={`note-${check.id}`}
                      label={t('wizard.alternative')}
                      value={note}
                      required
                      onChange={({ target }) => form.answer(check, { note: target.value })}
                    />
                  )}
                  {takesLink && (
                    <SelectField
                      name={`link-${check.id}`}
                      label={linkLabel(check.requiresLink!)}
                      value={linkedId}
                      options={[{ value: '', label: t('wizard.linkLater') }, ...linksFor(check)]}
                      onChange={({ target }) => form.answer(check, { linkedId: target.value })}
                    />
                  )}
                </>
              ) : null
            // Choosing the answer that is already set takes it back: a click on "YES" while the
            // answer is "YES" stores null, and the question is open again. The numbers start at 1
            // in each section.
            return (
              <Question
                key={check.id}
                number={place + 1}
                text={text}
                answer={
                  <Choice
                    label={text}
                    disabled={disabled}
                    value={answer}
                    options={options.map((value) => ({
                      value,
                      label: t(`answer.${value}`),
                      tone: value === 'NA' ? 'neutral' : isDanger(section, value) ? 'danger' : undefined,
                    }))}
                    onChange={(value) => form.answer(check, { answer: value === answer ? null : value })}
                  />
                }
              >
                {more}
              </Question>
            )
          })}
      </Questions>
    </section>
  ))
}
