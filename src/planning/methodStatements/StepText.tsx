/*
 * Shows one work step as a list item to read: its number, description, activities and factors,
 * then a note with the remaining texts. StepContext draws the badges, or its warning for a step
 * without any.
 */
import { useTranslation } from 'react-i18next'
import { TranslatedText } from '@/core/TranslatedText'
import { DotLine } from '@/ui/DotLine'
import { Note } from '@/ui/Note'
import { StepContext, type StepProps } from './StepContext'
import styles from './statement.module.css'

export function StepText({ step, place, factors }: StepProps) {
  const { t } = useTranslation('methodStatements')
  const { description, equipment, location, notes } = step
  // Places count from 0 and readers from 1, so place 0 is shown as "1.". The note is left out when
  // equipment, location and notes are all empty.
  return (
    <li className={styles.text}>
      <span className={styles.number}>{place + 1}.</span>
      <TranslatedText text={description} />
      <StepContext step={step} factors={factors} />
      {(equipment || location || notes) && (
        <Note>
          <DotLine>
            {equipment && (
              <>
                {t('stepEquipmentLabel')}: <TranslatedText text={equipment} />
              </>
            )}
            {location && (
              <>
                {t('stepLocationLabel')}: <TranslatedText text={location} />
              </>
            )}
            {notes && <TranslatedText text={notes} />}
          </DotLine>
        </Note>
      )}
    </li>
  )
}
