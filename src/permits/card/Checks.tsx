/*
 * Shows the answers of a permit's form in two ways: folded and complete, or cut down to what a
 * signer must see. Both hand their checks to the same inner list, which groups them by section and
 * words each answer. The signer's notice adds the critical controls that need attention and
 * vanishes when there is nothing to warn of. Everything is drawn from the permit that is passed
 * in; nothing is loaded or changed here.
 */
import { useTranslation } from 'react-i18next'
import { textIn } from '@/core/translations'
import { typedText } from '@/core/typedText'
import { DotLine } from '@/ui/DotLine'
import { Emphasis } from '@/ui/Emphasis'
import { Fold } from '@/ui/Fold'
import { Note } from '@/ui/Note'
import { Notice } from '@/ui/Notice'
import { CHECK_SECTIONS, isDanger, type Permit, type PermitCheck } from '../permitRecords'
import { LinkedStatus } from './LinkedStatus'

/** What was answered on a permit's form. */
export function Checks({ permit: { checks } }: { permit: Permit }) {
  const { t } = useTranslation('permits')
  // Anything but an empty answer counts, NO as much as YES: 9 answered out of 12 reads 9/12.
  const answered = checks.filter(({ answer }) => answer).length
  return (
    <Fold title={t('checksTitle')} summary={`${answered}/${checks.length}`}>
      {checks.length === 0 && <Note>{t('noChecks')}</Note>}
      <Answers checks={checks} />
    </Fold>
  )
}

/**
 * For whoever signs: the hazards that are there, the precautions and critical controls that are not, and those that nobody has looked
 * at since the work was stopped.
 */
export function Dangers({ permit: { checks, criticalControls } }: { permit: Permit }) {
  const { t, i18n } = useTranslation('criticalControls')
  // Dropping the label works on a copy, so the permit's own check keeps it for the full list.
  const dangers = checks
    .filter(({ section, answer }) => isDanger(section, answer))
    // Its isolation stands above, with all others.
    .map((check) => (check.requiresLink === 'ISOLATION_PLAN' ? { ...check, linkedLabel: null } : check))
  // One that is both not applicable and from before the stop is listed once, and the wording of
  // the stop wins.
  const unverified = criticalControls.filter(
    ({ state, isFromBeforeStop }) => state === 'NOT_APPLICABLE' || isFromBeforeStop,
  )
  if (dangers.length + unverified.length === 0) return null
  return (
    <Notice tone="warning">
      <Answers checks={dangers} />
      {unverified.length > 0 && (
        <section>
          <strong>{t('permitCard.title')}</strong>
          <ol>
            {unverified.map(({ id, titleEn, titleAr, isFromBeforeStop, reason }) => (
              <li key={id}>
                <DotLine>
                  {textIn(i18n.language, titleEn, titleAr)}
                  <Emphasis tone="danger">
                    {t(isFromBeforeStop ? 'permitCard.beforeStop' : 'state.NOT_APPLICABLE')}
                  </Emphasis>
                  {typedText(reason)}
                </DotLine>
              </li>
            ))}
          </ol>
        </section>
      )}
    </Notice>
  )
}

/**
 * The order of CHECK_SECTIONS decides the order on the page; within a section the checks keep the
 * order they came in. One whose section is not in that list is not shown, though the summary above
 * still counts it.
 */
function Answers({ checks }: { checks: PermitCheck[] }) {
  const { t, i18n } = useTranslation('permits')
  return CHECK_SECTIONS.map((section) => {
    // A check without a section goes under CONTROL. Without this fallback it would match no
    // section and disappear.
    const items = checks.filter((check) => (check.section ?? 'CONTROL') === section)
    if (items.length === 0) return null
    return (
      <section key={section}>
        <strong>{t(`section.${section}`)}</strong>
        <ol>
          {items.map((check) => {
            // Label and status are shown independently: an isolation that lost its label for the
            // signer still shows its status if it has one.
            const { id, textEn, textAr, answer, note, linkedLabel, linkedStatus } = check
            return (
              <li key={id}>
                <DotLine>
                  {textIn(i18n.language, textEn, textAr)}
                  {/* A hazard belongs to the work. What was not done about it stands out. */}
                  {section !== 'HAZARD' && isDanger(section, answer) ? (
                    <Emphasis tone="danger">{t(`answer.${answer!}`)}</Emphasis>
                  ) : (
                    <strong>{answer ? t(`answer.${answer}`) : '—'}</strong>
                  )}
                  {typedText(note)}
                  {linkedLabel && t('wizard.linked', { label: linkedLabel })}
                  {linkedStatus && <LinkedStatus check={check} />}
                </DotLine>
              </li>
            )
          })}
        </ol>
      </section>
    )
  })
}
