/*
 * Prepares what the template editor starts from and opens the editor once that is complete.
 * readStart turns the address parameters into one result: an empty checklist, or the content of
 * the one named by copyFrom. The page waits for that result, then shows the editor, or an offer to
 * try again if nothing came.
 */
import { useTranslation } from 'react-i18next'
import { useSearchParams } from 'react-router'
import { ReadersNotice } from '@/core/ReadersNotice'
import { ok, type ServiceResult } from '@/core/serviceResult'
import { useLoaded } from '@/core/useLoaded'
import { LoadingState } from '@/ui/LoadingState'
import { NotLoaded } from '@/ui/NotLoaded'
import { PageLayout } from '@/ui/PageLayout'
import { assetService } from './assetService'
import { TemplateEditor, type TemplateStart } from './templates/TemplateEditor'

/** The types to choose from, and the checklist to begin with, if one is adapted. */
async function readStart(typeId: string, copyFrom: string | null): Promise<ServiceResult<TemplateStart>> {
  const types = await assetService.listTypes()
  if (!types.success) return types
  const start = { types: types.data, copyFrom, typeId, name: '', nameAr: '', items: [] }
  if (!copyFrom) return ok(start)
  // Neither request needs the other, so they run together. Either failure becomes the failure of
  // the whole, which keeps a half-read copy out of the editor.
  const [templates, items] = await Promise.all([
    assetService.listTemplates(),
    assetService.getTemplateItems(copyFrom),
  ])
  if (!templates.success) return templates
  if (!items.success) return items
  const template = templates.data.find(({ id }) => id === copyFrom)
  // A template missing from the list adds nothing here, so the typeId from the address and the
  // empty names stay. The copied items drop their id and position, which belong to the original,
  // and a null nameAr becomes an empty string.
  return ok({
    ...start,
    ...(template && { typeId: template.assetTypeId, name: template.name, nameAr: template.nameAr ?? '' }),
    items: items.data.map(({ id: _id, position: _position, nameAr, ...item }) => ({
      ...item,
      nameAr: nameAr ?? '',
    })),
  })
}

/** Writes a checklist, from the beginning or from one that is there. */
export function NewTemplatePage() {
  const { t } = useTranslation('assetPages')
  const [parameters] = useSearchParams()
  const copyFrom = parameters.get('copyFrom')
  const typeId = parameters.get('typeId') ?? ''
  const { value, hasAnswered, reload } = useLoaded(() => readStart(typeId, copyFrom), [typeId, copyFrom])
  if (!hasAnswered) return <LoadingState fullHeight />
  return (
    <PageLayout title={t('templates.newTitle')} subtitle={t('templates.newSubtitle')}>
      <ReadersNotice />
      {value ? (
        <TemplateEditor start={value} assetId={parameters.get('assetId')} />
      ) : (
        <NotLoaded onTryAgain={reload}>{t('inspection.notLoaded')}</NotLoaded>
      )}
    </PageLayout>
  )
}
