/*
 * A form for writing the inspection checklist of an asset type, started from given items or from
 * one blank item. All values live in useEditor, and each change to an item replaces the whole list
 * through setItems. Saving checks the names, strips the local keys and hands the rest to
 * templateService, then leaves the page. Meanwhile the checklist in force for the chosen type is
 * loaded, so that the save button can ask first when the new one would have fewer items.
 */
import { useTranslation } from 'react-i18next'
import { useLocation, useNavigate } from 'react-router'
import { ErrorMessage } from '@/core/ErrorMessage'
import { ok } from '@/core/serviceResult'
import { textIn } from '@/core/translations'
import { useAction } from '@/core/useAction'
import { useEditor } from '@/core/useEditor'
import { useLoaded } from '@/core/useLoaded'
import { AddButton } from '@/ui/AddButton'
import { AskingButton } from '@/ui/AskingButton'
import { ButtonRow } from '@/ui/ButtonRow'
import { Card } from '@/ui/Card'
import { FormGrid } from '@/ui/FormGrid'
import { Note } from '@/ui/Note'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import type { AssetType } from '../assetRecords'
import { assetService } from '../assetService'
import { templateService, type TemplateItemDraft } from '../templateService'
import { TemplateItemFields } from './TemplateItemFields'

export interface TemplateStart {
  types: AssetType[]
  /** The template that is adapted, if one is. */
  copyFrom: string | null
  /**
   * Empty while no type is chosen; saving is then refused.
   */
  typeId: string
  name: string
  nameAr: string
  items: TemplateItemDraft[]
}

/** An item with something to tell it by while it is moved. */
type Draft = TemplateItemDraft & { key: string }

/**
 * The key serves React and the field names, so an item keeps its identity when it moves or when
 * two items have the same name. It is removed again before saving.
 */
const draftOf = (item: TemplateItemDraft): Draft => ({ ...item, key: crypto.randomUUID() })

/**
 * Copied by draftOf each time, so edits do not reach this shared object.
 */
const BLANK: TemplateItemDraft = {
  name: '',
  nameAr: '',
  description: null,
  answerType: 'PASS_FAIL',
  isRequired: true,
  impact: 'CORRECTIVE_ACTION_REQUIRED',
  evidenceRequired: false,
  certificateRequired: false,
}

/** How many items a new template would replace. Whoever adapts the one in force knows them. */
function useReplacedItems(typeId: string, copyFrom: string | null) {
  // Loads again when the type changes. Zero means there is nothing to ask about: no type, no
  // answer yet, or the checklist in force is the one being adapted. With 12 items in force and
  // another template copied, it gives 12.
  const { value } = useLoaded(
    async () => (typeId ? assetService.getActiveChecklist(typeId) : ok(null)),
    [typeId],
  )
  return value && value.template?.id !== copyFrom ? value.items.length : 0
}

export function TemplateEditor({ start, assetId }: { start: TemplateStart; assetId: string | null }) {
  const { t, i18n } = useTranslation(['assetPages', 'common'])
  const navigate = useNavigate()
  const { run, busy, error, setError } = useAction()
  // The location key is part of the name, so a draft belongs to one navigation and is not mixed
  // with that of another visit.
  const { values, field, isResumed, forget, ...editor } = useEditor(`template ${useLocation().key}`, null, {
    typeId: start.typeId,
    name: start.name,
    nameAr: start.nameAr,
    items: (start.items.length > 0 ? start.items : [BLANK]).map(draftOf),
  })
  const { items } = values
  // Only these are counted and saved; an item left fully blank is dropped without a message.
  const named = items.filter(({ name }) => name.trim())
  const inForce = useReplacedItems(values.typeId, start.copyFrom)
  const setItems = (changed: Draft[]) => editor.change({ items: changed })

  // Finds the item by key, not by place, and merges in just the changed fields.
  const change = (key: string, changes: Partial<TemplateItemDraft>) =>
    setItems(items.map((item) => (item.key === key ? { ...item, ...changes } : item)))
  // Takes the item out, then inserts it at its new place: in A, B, C, moving A by 1 leaves B, C
  // and inserts at 1, which gives B, A, C. A target of -1 would count from the end, so the first
  // item must not move up; its button is disabled for that.
  const move = (place: number, by: number) =>
    setItems(items.toSpliced(place, 1).toSpliced(place + by, 0, items[place]!))

  // Looks first for items with only an Arabic name, because the filter behind named would drop
  // them silently.
  function handleSave() {
    const unnamed = items.findIndex(({ name, nameAr }) => !name.trim() && nameAr.trim())
    // Without its English name it would be lost.
    if (unnamed >= 0) return setError(t('templates.onlyArabic', { name: items[unnamed]!.nameAr.trim() }))
    if (!values.typeId || !values.name.trim() || named.length === 0) {
      return setError(t('templates.validationError'))
    }
    // The items carry no position, so their order in this array is the only order that is sent.
    const saved = named.map(({ key: _key, ...item }) => ({ ...item, name: item.name.trim() }))
    return void run(
      'save',
      () => templateService.createTemplate(values.typeId, values.name.trim(), values.nameAr.trim(), saved),
      {
        failed: t('createError'),
        // The draft is forgotten only after a success, so a failed save keeps what was written.
        // Replacing the history entry keeps Back from returning to the finished form.
        done: () => {
          forget()
          return navigate(assetId ? `/assets/${assetId}` : '/assets/templates', { replace: true })
        },
      },
    )
  }

  return (
    <>
      <Card>
        {isResumed && <Note>{t('common:resumedNote')}</Note>}
        <FormGrid>
          <SelectField
            {...field('typeId')}
            label={t('fields.type')}
            required
            options={[
              { value: '', label: '—' },
              ...start.types.map(({ id, name, nameAr }) => ({
                value: id,
                label: textIn(i18n.language, name, nameAr),
              })),
            ]}
          />
          <TextField {...field('name')} label={t('templates.nameEn')} required />
          <TextField {...field('nameAr')} label={t('templates.nameAr')} />
        </FormGrid>
      </Card>
      <Card title={t('templates.itemsTitle')}>
        {items.map((item, place) => (
          <TemplateItemFields
            key={item.key}
            id={item.key}
            item={item}
            place={place}
            count={items.length}
            onChange={(changes) => change(item.key, changes)}
            onMove={(by) => move(place, by)}
            onRemove={() => setItems(items.toSpliced(place, 1))}
          />
        ))}
        <ErrorMessage>{error}</ErrorMessage>
        <ButtonRow>
          <AddButton size="md" onClick={() => setItems([...items, draftOf(BLANK)])}>
            + {t('templates.addItem')}
          </AddButton>
          <AskingButton
            loading={busy !== null}
            asks={named.length < inForce && t('templates.fewer', { inForce, written: named.length })}
            onClick={handleSave}
          >
            {t('templates.saveAction')}
          </AskingButton>
        </ButtonRow>
      </Card>
    </>
  )
}
