/*
 * Narrows the types to those of one family and offers them in a select, with a form for a new type
 * behind a toggle. Choosing and going on are separate: each change of the select reports an id to
 * the parent, and the button moves on only once that id has come back as chosenId.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { textIn } from '@/core/translations'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Note } from '@/ui/Note'
import { SelectField } from '@/ui/SelectField'
import type { AssetFamily, AssetType } from '../assetRecords'
import { CatalogueForm } from './CatalogueForm'

interface TypeChoiceProps {
  family: AssetFamily | undefined
  types: AssetType[]
  /**
   * Empty selects the placeholder and keeps the continue button disabled.
   */
  chosenId: string
  isBusy: boolean
  onChoose: (id: string) => void
  onContinue: () => void
  onAdd: (name: string, nameAr: string) => void
}

export function TypeChoice(props: TypeChoiceProps) {
  const { family, types, chosenId, isBusy, onChoose, onContinue, onAdd } = props
  const { t, i18n } = useTranslation('assetPages')
  const [isAdding, setAdding] = useState(false)
  // Labels are made before sorting, so the order follows the language on screen and not the
  // English names. While family is undefined no type's familyId matches, which leaves the list
  // empty and shows the note in place of the select.
  const options = types
    .filter(({ familyId }) => familyId === family?.id)
    .map(({ id, name, nameAr }) => ({ value: id, label: textIn(i18n.language, name, nameAr) }))
    .toSorted((one, other) => one.label.localeCompare(other.label, i18n.language))
  // Changes only the wording of the button that adds a type.
  const isMachinery = family?.code === 'INDUSTRIAL_MACHINERY'

  return (
    <>
      {options.length === 0 ? (
        <Note>{t('newAsset.noTypes')}</Note>
      ) : (
        <SelectField
          name="type"
          label={t('newAsset.typeSelectLabel')}
          value={chosenId}
          options={[{ value: '', label: t('newAsset.typeSelectPlaceholder') }, ...options]}
          onChange={(event) => onChoose(event.target.value)}
        />
      )}
      <ButtonRow>
        {options.length > 0 && (
          <Button disabled={!chosenId} onClick={onContinue}>
            {t('newAsset.continue')}
          </Button>
        )}
        <Button variant="ghost" aria-expanded={isAdding} onClick={() => setAdding(!isAdding)}>
          + {t(isMachinery ? 'newAsset.addMachine' : 'newAsset.addType')}
        </Button>
      </ButtonRow>
      {isAdding && <CatalogueForm name="type" isBusy={isBusy} onSave={onAdd} />}
    </>
  )
}
