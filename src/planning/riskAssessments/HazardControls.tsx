/*
 * Shows the measures chosen against one hazard, as chips for what the library offers and as a list
 * for what was written by hand. The chosen measures are plain texts owned by the parent; chips and
 * list are both worked out from them on each render. Ticking, removing and adding build a new
 * array and hand it to `onEdit`, and the result comes back as `measures`. Only the text still
 * being typed is kept here.
 */
import { X } from 'lucide-react'
import { memo, useState, type SyntheticEvent } from 'react'
import { useTranslation } from 'react-i18next'
import { TranslatedText } from '@/core/TranslatedText'
import { textIn } from '@/core/translations'
import { Chips } from '@/ui/Chips'
import { IconButton } from '@/ui/IconButton'
import { TextField } from '@/ui/TextField'
import { isControl, type RiskAssessmentRow } from '../riskAssessmentRecords'
import styles from './rating.module.css'
import type { Ratings } from './useRatings'

interface HazardControlsProps {
  row: RiskAssessmentRow
  /**
   * Library and own measures mixed in one list, in the order in which they were chosen.
   */
  measures: string[]
  isOpen: boolean
  onEdit: Ratings['edit']
}

/** What is done against a hazard: of what the library offers, and what the reviewer adds. */
export const HazardControls = memo(function ChosenControls({
  row,
  measures,
  isOpen,
  onEdit,
}: HazardControlsProps) {
  const { t, i18n } = useTranslation(['methodStatements', 'common'])
  // Not yet part of `measures`: it gets there on Enter or when the field loses focus.
  const [added, setAdded] = useState('')
  const { id, controlSuggestions } = row
  // `title` identifies a chip, while `label` is what the reader sees. Whether it is chosen is
  // asked through `isControl`, not by comparing with the title, because the stored text may be the
  // label in another language.
  const offered = controlSuggestions.map((control) => ({
    value: control.title,
    label: textIn(i18n.language, control.title, control.titleAr),
    isChosen: measures.some(isControl(control)),
    isThis: isControl(control),
  }))
  // Whatever no offered control recognises counts as written by hand, so each measure shows up
  // either as a chip or in the list.
  const own = measures.filter((measure) => !offered.some(({ isThis }) => isThis(measure)))
  const choose = (next: string[]) => onEdit(row, { measures: next })

  // Adds the label, so the measure is stored in the language of the page. Removing goes through
  // `isThis` and takes out every text that matches the control.
  function handleToggle(title: string) {
    // The `!` holds as long as Chips reports a value from the `offered` options it was given.
    const { isChosen, isThis, label } = offered.find(({ value }) => value === title)!
    choose(isChosen ? measures.filter((measure) => !isThis(measure)) : [...measures, label])
  }

  // Also without Enter, when the field is left: what was typed would not be saved otherwise.
  function handleAdd(event: SyntheticEvent) {
    // Keeps the browser from submitting the form and loading the page anew. Clearing the field
    // afterwards also means that Enter followed by leaving the field adds the measure once, and
    // that mere spaces add nothing.
    event.preventDefault()
    if (added.trim()) choose([...measures, added.trim()])
    setAdded('')
  }

  // An own measure is removed by its text, so two equal ones disappear together. As texts may
  // repeat, the place serves as key and as part of the id.
  return (
    <div className={styles.controls}>
      <small>{t('table.controls')}</small>
      <Chips
        name={id}
        label={t('table.controls')}
        options={offered}
        chosen={offered.filter(({ isChosen }) => isChosen).map(({ value }) => value)}
        onToggle={handleToggle}
      />
      {own.length > 0 && (
        <ul className={styles.own}>
          {own.map((measure, place) => (
            <li key={place}>
              <span id={`own-${id}-${place}`}>
                <TranslatedText text={measure} />
              </span>
              {isOpen && (
                <IconButton
                  small
                  label={t('common:attachments.remove')}
                  aria-describedby={`own-${id}-${place}`}
                  onClick={() => choose(measures.filter((other) => other !== measure))}
                >
                  <X size={14} aria-hidden />
                </IconButton>
              )}
            </li>
          ))}
        </ul>
      )}
      {isOpen && (
        <form onSubmit={handleAdd}>
          <TextField
            name={`control-${id}`}
            aria-label={t('table.addControl')}
            placeholder={t('table.addControl')}
            value={added}
            onChange={(event) => setAdded(event.target.value)}
            onBlur={handleAdd}
          />
        </form>
      )}
    </div>
  )
})
