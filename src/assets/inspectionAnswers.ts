/*
 * Pairs each item of an inspection's template with the result stored for it, and turns one result
 * into display text. The result half of each pair from readAnswers is what answerText accepts,
 * undefined included.
 */
import i18next from 'i18next'
import { ok, type ServiceResult } from '@/core/serviceResult'
import type { InspectionItemResult, InspectionRecord, InspectionTemplateItem } from './assetRecords'
import { assetService } from './assetService'

export interface AnsweredItem {
  item: InspectionTemplateItem
  result: InspectionItemResult | undefined
}

/** The checklist of an inspection with what was answered, in the checklist's order. */
export async function readAnswers({
  id,
  templateId,
}: Pick<InspectionRecord, 'id' | 'templateId'>): Promise<ServiceResult<AnsweredItem[]>> {
  if (!templateId) return ok([])
  const [items, results] = await Promise.all([
    assetService.getTemplateItems(templateId),
    assetService.getInspectionResults(id),
  ])
  // Either failure is handed on as it came, the items' before the results', so a failed read is
  // not mistaken for unanswered questions.
  if (!items.success) return items
  if (!results.success) return results
  return ok(
    items.data.map((item) => ({
      item,
      result: results.data.find(({ templateItemId }) => templateItemId === item.id),
    })),
  )
}

/** An answer in words; "—" where there is none. */
export function answerText(result: InspectionItemResult | undefined): string {
  if (!result) return '—'
  const { outcome, textValue, dateValue, numericValue } = result
  // An outcome wins over text, text over a date, a date over a number. An empty textValue falls
  // through to the next, while a numericValue of 0 reads "0", because ?? passes over null and
  // undefined only.
  return outcome
    ? i18next.t(`assets:result.${outcome}`)
    : textValue || dateValue || String(numericValue ?? '—')
}
