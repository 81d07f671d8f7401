/*
 * Collects an English name and an optional Arabic one and hands both to onSave, trimmed. It
 * neither stores them nor closes itself; both are left to the component around it.
 */
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import { FormGrid } from '@/ui/FormGrid'
import { TextField } from '@/ui/TextField'
import { useFields } from '@/ui/useFields'

interface CatalogueFormProps {
  /** Tells the fields of two such forms apart. */
  name: string
  isBusy: boolean
  onSave: (name: string, nameAr: string) => void
}

/** Names a new family or type in both languages. */
export function CatalogueForm({ name, isBusy, onSave }: CatalogueFormProps) {
  const { t } = useTranslation('assetPages')
  const { values, field } = useFields({ english: '', arabic: '' }, name)
  const english = values.english.trim()
  return (
    <form
      noValidate
      onSubmit={(event) => {
        event.preventDefault()
        // A blank English name sends nothing. The Arabic one may arrive as an empty string, so
        // onSave has to accept that: " Crane " with no Arabic name calls onSave('Crane', '').
        if (english) onSave(english, values.arabic.trim())
      }}
    >
      <FormGrid alignItems="end" columns={3}>
        <TextField {...field('english')} label={t('newAsset.nameEn')} required />
        <TextField {...field('arabic')} label={t('newAsset.nameAr')} />
        <div>
          <Button type="submit" disabled={!english} loading={isBusy}>
            {t('newAsset.save')}
          </Button>
        </div>
      </FormGrid>
    </form>
  )
}
