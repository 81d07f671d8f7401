/*
 * Asks for what a failed item needs: a defect category, the day of repair for category B, and
 * photographs. The values live in the form's entry and go back through onChange; the one thing
 * kept here is the list of files that could not be read. Picked files are shrunk first and then
 * added to the photos already there, while a flag in the entry tells the form that they are still
 * being read. Two notices follow from the category: one when the defect forbids the use, one when
 * the category is milder than the checklist's impact.
 */
import { Camera, Upload } from 'lucide-react'
import { useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { shrinkPicture } from '@/core/shrinkPicture'
import type { InspectionAnswer } from '@/offline/inspectionService'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { FileChooser } from '@/ui/FileChooser'
import { FormField } from '@/ui/FormField'
import { Notice } from '@/ui/Notice'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import type { ChecklistItemProps } from './ChecklistItem'
import { forbidsUse } from './entries'

/**
 * ChecklistItem derives isBlocking from the item; here it chooses the label of the photo field and
 * decides nothing about the use.
 */
type DefectFieldsProps = Pick<ChecklistItemProps, 'item' | 'entry' | 'onChange'> & { isBlocking: boolean }

/** Enough to see a crack by. */
const LONGEST_SIDE = 2000

/** Every phone's photo as the backend takes it, or null. */
async function readPhoto(file: File) {
  const picture = await shrinkPicture(file, LONGEST_SIDE)
  // The ending is replaced, or added when there is none: hook.png and hook both become hook.jpg. A
  // picture that could not be made stays null, and handlePick sorts it out.
  return picture && new File([picture], file.name.replace(/(\.\w+)?$/, '.jpg'), { type: picture.type })
}

/** Photographs add up: a phone's camera gives one at a time. */
function DefectPhotosField({ item, entry, onChange, isBlocking }: DefectFieldsProps) {
  const { t } = useTranslation(['assetPages', 'common', 'hseRegisters'])
  // Two choosers, because capture asks a phone for its camera while the other one lets several
  // files be picked. The buttons below open them through these refs.
  const files = useRef<HTMLInputElement>(null)
  const camera = useRef<HTMLInputElement>(null)
  const photos = entry.photos ?? []
  // Kept in the entry and not in local state, since the form holds back its finish button by it.
  // Drafts leave it out, so a resumed form does not wait for a reading that has ended.
  const isReading = Boolean(entry.isReadingPhotos)
  const [unreadable, setUnreadable] = useState<string[]>([])
  // The list in photos is the one from the moment of picking. The remove button is disabled during
  // the reading, so a photo cannot be taken away meanwhile and then come back with the result.
  async function handlePick(picked: File[]) {
    onChange({ isReadingPhotos: true })
    const read = await Promise.all(picked.map(readPhoto))
    // The flag and the photos change in one call, so the form never sees the reading as finished
    // without its photos.
    onChange({ isReadingPhotos: false, photos: [...photos, ...read.filter((photo) => photo !== null)] })
    // Promise.all keeps the order of what it was given, so the place finds the result: if the
    // second of three files gives null, just that file's name is listed. The next pick replaces
    // the list.
    setUnreadable(picked.flatMap(({ name }, place) => (read[place] ? [] : name)))
  }
  return (
    <FormField
      label={t(isBlocking ? 'inspection.defectPhotoBlocking' : 'inspection.defectPhoto')}
      required={item.evidenceRequired}
      helperText={item.evidenceRequired && t('hseRegisters:inspection.photoRequired')}
    >
      <FileChooser ref={files} accept="image/*" multiple onPick={handlePick} />
      <FileChooser ref={camera} accept="image/*" capture="environment" onPick={handlePick} />
      <ButtonRow>
        <Button variant="ghost" size="sm" loading={isReading} onClick={() => camera.current?.click()}>
          <Camera size={14} aria-hidden />
          {t('common:fileInput.takePhotoAction')}
        </Button>
        <Button variant="ghost" size="sm" disabled={isReading} onClick={() => files.current?.click()}>
          <Upload size={14} aria-hidden />
          {t('common:fileInput.chooseAction')}
        </Button>
        {photos.length > 0 && (
          <Button
            variant="ghost"
            size="sm"
            disabled={isReading}
            onClick={() => onChange({ photos: photos.slice(0, -1) })}
          >
            {t('templates.removeItem')}
          </Button>
        )}
      </ButtonRow>
      {photos.length > 0 && (
        <span role="status">{t('inspection.photosChosen', { count: photos.length })}</span>
      )}
      {unreadable.map((name) => (
        <Notice isNews key={name} tone="danger" title={t('inspection.photoUnreadable', { name })} />
      ))}
    </FormField>
  )
}

/** What a failed item asks for. */
export function DefectFields(props: DefectFieldsProps) {
  const { item, entry, onChange } = props
  const { t } = useTranslation(['hseRegisters', 'assetPages'])
  // A category goes before the checklist's impact. On an ASSET_USE_BLOCKING item, B or C makes
  // forbidsUse false and shows the notice that the category is too mild; without a category
  // forbidsUse is true and the other notice shows. The two cannot appear together.
  const letsUseGoOn = entry.defectCategory === 'B' || entry.defectCategory === 'C'
  return (
    <>
      <SelectField
        name={`category-${item.id}`}
        label={t('inspection.category')}
        value={entry.defectCategory ?? ''}
        onChange={({ target }) =>
          onChange({ defectCategory: (target.value || undefined) as InspectionAnswer['defectCategory'] })
        }
        options={[
          { value: '', label: t('inspection.categoryNone') },
          ...(['A', 'B', 'C'] as const).map((value) => ({
            value,
            label: t(`inspection.categories.${value}`),
          })),
        ]}
      />
      {forbidsUse(item, entry) && (
        <Notice isNews tone="danger" title={t('assetPages:detail.blockedNotice')} />
      )}
      {letsUseGoOn && item.impact === 'ASSET_USE_BLOCKING' && (
        <Notice isNews tone="danger" title={t('inspection.categoryTooMild')} />
      )}
      {entry.defectCategory === 'B' && (
        <TextField
          name={`repair-${item.id}`}
          type="date"
          label={t('inspection.repairBy')}
          required
          value={entry.repairDueDate ?? ''}
          onChange={({ target }) => onChange({ repairDueDate: target.value })}
        />
      )}
      <DefectPhotosField {...props} />
    </>
  )
}
