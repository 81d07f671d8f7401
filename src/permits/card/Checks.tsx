import { useTranslation } from 'react-i18next'
import { textIn } from '@/core/translations'
import { DotLine } from '@/ui/DotLine'
import { Fold } from '@/ui/Fold'
import { Note } from '@/ui/Note'
import { CHECK_SECTIONS, type Permit } from '../permitRecords'

/** What was answered on a permit's form. */
export function Checks({ permit: { checks } }: { permit: Permit }) {
  const { t, i18n } = useTranslation('permits')
  const answered = checks.filter(({ answer }) => answer).length
  return (
    <Fold title={t('checksTitle')} summary={`${answered}/${checks.length}`}>
      {checks.length === 0 && <Note>{t('noChecks')}</Note>}
      {CHECK_SECTIONS.map((section) => {
        const items = checks.filter((check) => (check.section ?? 'CONTROL') === section)
        if (items.length === 0) return null
        return (
          <section key={section}>
            <strong>{t(`section.${section}`)}</strong>
            <ol>
              {items.map((check) => (
                <li key={check.id}>
                  <DotLine>
                    {textIn(i18n.language, check.textEn, check.textAr)}
                    <strong>{check.answer ? t(`answer.${check.answer}`) : '—'}</strong>
                    {check.note && <bdi>{check.note}</bdi>}
                    {check.linkedLabel && t('wizard.linked', { label: check.linkedLabel })}
                  </DotLine>
                </li>
              ))}
            </ol>
          </section>
        )
      })}
    </Fold>
  )
}
