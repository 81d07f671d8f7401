/*
 * Lists the questions of one permit type by section and lets them be added, edited and switched on
 * or off. The templates are loaded together and filtered here by the chosen type. Adding and
 * editing share one form, whose draft is held in edited, while switching a question on or off
 * bypasses that draft. Both ways end in save, which writes through act, reloads the list and then
 * decides whether the open form is to close.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { isArabic, textIn } from '@/core/translations'
import { useLoaded } from '@/core/useLoaded'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Card } from '@/ui/Card'
import { Fold } from '@/ui/Fold'
import { Line, Lines } from '@/ui/Lines'
import { Note } from '@/ui/Note'
import { SelectField } from '@/ui/SelectField'
import { Textarea } from '@/ui/Textarea'
import { CHECK_SECTIONS } from '../permitRecords'
import { permitRepository, type PermitTemplateItem } from '../permitRepository'
import { PERMIT_TYPES, type PermitType } from '@/work/permitTypes'
import type { PermitPage } from '../usePermitPage'

/** Controls come from the library of hazards, not from a form. */
const FORM_ITEM_SECTIONS = CHECK_SECTIONS.filter((section) => section !== 'CONTROL')

/**
 * A null id stands for a question that is not stored yet; otherwise it is the id of the item being
 * edited. The section can be picked only while the id is null.
 */
type Edited = Pick<PermitTemplateItem, 'section' | 'textAr' | 'textEn'> & { id: string | null }

/** The questions on the organisation's own forms. */
export const FormItems = ({ page }: { page: PermitPage }) => {
  const { t } = useTranslation('permits')
  return (
    <Fold heading="h2" title={t('forms.title')}>
      <Items page={page} />
    </Fold>
  )
}

function Items({ page: { act, busy } }: { page: PermitPage }) {
  const { t, i18n } = useTranslation('permits')
  const [type, setType] = useState<PermitType>('GENERAL')
  // Null means that no form is open. There is one draft at a time, so pressing edit on another
  // line replaces what was being written.
  const [edited, setEdited] = useState<Edited | null>(null)
  const { value, reload } = useLoaded(() => permitRepository.listTemplates())
  // The type is applied here and not in the request, so choosing another type needs no new load.
  // Until the list has arrived this is empty, which is why the note about having no items also
  // asks for value.
  const items = (value ?? []).filter(({ permitType }) => permitType === type)
  // The key is compared with busy to show the loading state on the button that was pressed. The
  // form is closed through an updater, which sees the form open when the save ends, not when it
  // began. Switching off item 'I' while a new question is open compares null with 'I' and leaves
  // it; saving that question compares null with null and closes it. A falsy answer from act keeps
  // the draft.
  async function save(key: string, id: string | null, fields: object) {
    const isSaved = await act(key, () => permitRepository.saveTemplateItem(id, fields), reload)
    // Another one that is being written stays open.
    if (isSaved) setEdited((open) => (open?.id === id ? null : open))
  }
  // The name serves as the key in the draft and as the end of the translation key, so both have to
  // be spelt alike. Without a draft this gives null.
  const text = (name: 'textAr' | 'textEn') =>
    edited && (
      <Textarea
        name={`form-${name}`}
        label={t(`forms.${name}`)}
        value={edited[name]}
        required
        onChange={({ target }) => setEdited({ ...edited, [name]: target.value })}
      />
    )

  return (
    <>
      <Note>{t('forms.hint')}</Note>
      <SelectField
        name="form-type"
        label={t('field.type')}
        value={type}
        options={PERMIT_TYPES.map((one) => ({ value: one, label: t(`type.${one}`) }))}
        onChange={({ target }) => {
          setType(target.value as PermitType)
          // The draft goes with the type, because the type is added only at saving: text written
          // for one type would otherwise be stored under another.
          setEdited(null)
        }}
      />
      {!edited && (
        <ButtonRow>
          <Button
            variant="ghost"
            onClick={() => setEdited({ id: null, section: 'PRECAUTION', textAr: '', textEn: '' })}
          >
            {t('forms.add')}
          </Button>
        </ButtonRow>
      )}
      {edited && (
        <Card>
          {edited.id === null && (
            <SelectField
              name="form-section"
              label={t('forms.section')}
              value={edited.section}
              options={FORM_ITEM_SECTIONS.map((one) => ({ value: one, label: t(`section.${one}`) }))}
              onChange={({ target }) => setEdited({ ...edited, section: target.value })}
            />
          )}
          {text('textAr')}
          {text('textEn')}
          <Note>{t('forms.tokenHint')}</Note>
          <ButtonRow>
            <Button
              disabled={!edited.textAr.trim() || !edited.textEn.trim()}
              loading={busy === 'fi-save'}
              onClick={() => {
                // The id is taken out because it is an argument of its own; the remaining fields
                // are the section and the two texts.
                const { id, ...fields } = edited
                return save('fi-save', id, { ...fields, permitType: type })
              }}
            >
              {t('rules.save')}
            </Button>
            <Button variant="ghost" onClick={() => setEdited(null)}>
              {t('iso.cancel')}
            </Button>
          </ButtonRow>
        </Card>
      )}
      {value && items.length === 0 && <Note>{t('forms.none')}</Note>}
      {FORM_ITEM_SECTIONS.map((section) => {
        // Items in a section outside FORM_ITEM_SECTIONS, such as CONTROL, match nothing here and
        // are not drawn.
        const found = items.filter((item) => item.section === section)
        if (found.length === 0) return null
        return (
          <section key={section}>
            <strong>{t(`section.${section}`)}</strong>
            <Lines>
              {found.map((item) => {
                // Editing and switching both send these stored texts. Sending the shown ones
                // instead would overwrite whatever the stored text has in braces.
                const { id, textAr, textEn, active } = item
                // The brace is looked for in the stored text, since the shown one may be a
                // different string.
                const stored = isArabic(i18n.language) ? textAr : textEn
                // The English text goes before the Arabic one in this call, and each falls back to
                // the stored text when it has no shown form.
                const shown = textIn(i18n.language, item.textEnShown ?? textEn, item.textArShown ?? textAr)
                return (
                  <Line
                    key={id}
                    end={
                      <ButtonRow>
                        <Button
                          size="sm"
                          variant="ghost"
                          onClick={() => setEdited({ id, section, textAr, textEn })}
                        >
                          {t('forms.edit')}
                        </Button>
                        <Button
                          size="sm"
                          variant="ghost"
                          loading={busy === `fi-${id}`}
                          onClick={() => save(`fi-${id}`, id, { textAr, textEn, active: !active })}
                        >
                          {t(active ? 'forms.disable' : 'forms.enable')}
                        </Button>
                      </ButtonRow>
                    }
                  >
                    {active ? shown : <s>{shown}</s>}
                    {stored.includes('{') && ` (${t('forms.fromPolicy')})`}
                  </Line>
                )
              })}
            </Lines>
          </section>
        )
      })}
    </>
  )
}
