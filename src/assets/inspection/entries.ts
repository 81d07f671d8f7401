import type { InspectionAnswer } from '@/offline/inspectionService'
import type { InspectionTemplateItem } from '../assetRecords'

/** What has been entered for an item so far. It stays when another answer makes it superfluous. */
export interface Entry {
  outcome?: InspectionAnswer['outcome']
  /** A number, a date or words, as the item asks. */
  text?: string
  notes?: string
  defectCategory?: InspectionAnswer['defectCategory']
  repairDueDate?: string
  photos?: File[]
  /** More are on their way. */
  isReadingPhotos?: boolean
}

/** By the items' ids. */
export type Entries = Record<string, Entry>

type Asked = Pick<InspectionTemplateItem, 'id' | 'answerType' | 'isRequired' | 'evidenceRequired'>

const isFailed = (entry: Entry = {}) => entry.outcome === 'FAIL'

export function isAnswered({ answerType }: Pick<Asked, 'answerType'>, entry: Entry = {}): boolean {
  switch (answerType) {
    case 'PASS_FAIL':
      return entry.outcome !== undefined
    case 'ATTACHMENT':
    case 'PHOTO':
      // The file itself is added to the asset; the note says that it exists.
      return Boolean(entry.notes?.trim())
    default:
      return Boolean(entry.text?.trim())
  }
}

export const missingItems = <Item extends Asked>(items: readonly Item[], entries: Entries) =>
  items.filter((item) => item.isRequired && !isAnswered(item, entries[item.id]))

export const lacksPhoto = ({ id, evidenceRequired }: Asked, entries: Entries) =>
  evidenceRequired && isFailed(entries[id]) && !entries[id]?.photos?.length

export const lacksRepairDate = ({ id }: Asked, entries: Entries) =>
  isFailed(entries[id]) && entries[id]?.defectCategory === 'B' && !entries[id].repairDueDate

/** The defect forbids the use of the asset: the inspector's judgement goes before the checklist's. */
export const forbidsUse = (
  { impact }: Pick<InspectionTemplateItem, 'impact'>,
  { outcome, defectCategory }: Entry = {},
) => outcome === 'FAIL' && (defectCategory ? defectCategory === 'A' : impact === 'ASSET_USE_BLOCKING')

/** What is sent of the items that anything was entered for. */
export const answersIn = (items: readonly Asked[], entries: Entries): InspectionAnswer[] =>
  items.flatMap(({ id, answerType }) => {
    const entry = entries[id]
    if (!entry) return []
    const text = entry.text?.trim() || undefined
    return {
      templateItemId: id,
      ...(answerType === 'PASS_FAIL' && { outcome: entry.outcome }),
      ...(answerType === 'NUMERIC' && text && { numericValue: Number(text) }),
      ...(answerType === 'DATE' && { dateValue: text }),
      ...((answerType === 'TEXT' || answerType === 'SIGNATURE') && { textValue: text }),
      notes: entry.notes?.trim() || undefined,
      ...(isFailed(entry) && {
        defectCategory: entry.defectCategory,
        repairDueDate: entry.defectCategory === 'B' ? entry.repairDueDate : undefined,
      }),
      photoCount: isFailed(entry) ? (entry.photos?.length ?? 0) : 0,
    }
  })

/** Photographs of defects only: an item that turned out to be in order needs none. */
export const photosIn = (items: readonly Pick<Asked, 'id'>[], entries: Entries) =>
  items.flatMap(({ id }) =>
    isFailed(entries[id])
      ? (entries[id]?.photos ?? []).map((file) => ({ templateItemId: id, file, fileName: file.name }))
      : [],
  )
