/*
 * Shows the families as buttons, the chosen one highlighted, with a form for a new family behind a
 * toggle. The list and the choice belong to the parent, which hears of both through callbacks;
 * only whether the form is open is kept here.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { textIn } from '@/core/translations'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import type { AssetFamily } from '../assetRecords'
import { CatalogueForm } from './CatalogueForm'

interface FamilyChoiceProps {
  families: AssetFamily[]
  /**
   * An id that matches none of the families leaves them all unhighlighted.
   */
  chosenId: string
  isBusy: boolean
  onChoose: (id: string) => void
  onAdd: (name: string, nameAr: string) => void
}

export function FamilyChoice({ families, chosenId, isBusy, onChoose, onAdd }: FamilyChoiceProps) {
  const { t, i18n } = useTranslation('assetPages')
  // Saving does not change this, so the form stays open until the toggle is pressed or the parent
  // stops rendering this step.
  const [isAdding, setAdding] = useState(false)
  return (
    <>
      <ButtonRow>
        {families.map(({ id, name, nameAr }) => (
          <Button key={id} variant={id === chosenId ? 'primary' : 'ghost'} onClick={() => onChoose(id)}>
            {textIn(i18n.language, name, nameAr)}
          </Button>
        ))}
        <Button variant="ghost" aria-expanded={isAdding} onClick={() => setAdding(!isAdding)}>
          + {t('newAsset.addFamily')}
        </Button>
      </ButtonRow>
      {isAdding && <CatalogueForm name="family" isBusy={isBusy} onSave={onAdd} />}
    </>
  )
}
