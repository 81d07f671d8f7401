import { now } from '@/core/clock'
import {
  forgetInspection,
  keepDraftPhotos,
  keepInspectionDraft,
  resumeInspection,
} from '@/offline/inspectionDrafts'
import { ok, type ServiceResult } from '@/core/serviceResult'
import type { Entries } from './entries'
import type { NOBODY } from './performer'

/** What is kept of a form while it is filled in. The declaration and the signature belong to what is finished. */
interface Entered {
  /** Without the photographs, which are kept apart: they are large, and seldom change. */
  entries: Entries
  notes: string
  /** Only a date that the inspector chose. */
  nextDueAt: string
  performer: typeof NOBODY
}

/** An inspection in progress. */
export interface BegunInspection {
  /** The capture id under which it will be sent. */
  id: string
  startedAt: string
  /** What an earlier visit left on this device. */
  entered: Entered | null
}

/** Goes on with what was entered for this asset before the page was left, or the tab died; or begins anew. */
export async function beginInspection(assetId: string): Promise<ServiceResult<BegunInspection>> {
  const draft = await resumeInspection(assetId).catch(() => null)
  if (!draft) {
    return ok({ id: crypto.randomUUID(), startedAt: new Date(now()).toISOString(), entered: null })
  }
  const { id, startedAt, photos } = draft
  const entered = draft.entered as Entered
  const entries = { ...entered.entries }
  for (const [item, files] of Object.entries(photos)) entries[item] = { ...entries[item], photos: files }
  return ok({ id, startedAt, entered: { ...entered, entries } })
}

/** Rejects when the device has no room for it. */
export const keepEntered = (
  assetId: string,
  { id, startedAt }: BegunInspection,
  { entries, ...others }: Entered,
) =>
  keepInspectionDraft({
    id,
    assetId,
    startedAt,
    entered: {
      ...others,
      entries: Object.fromEntries(
        Object.entries(entries).map(([item, entry]) => [
          item,
          { ...entry, photos: undefined, isReadingPhotos: undefined },
        ]),
      ),
    },
  })

export const keepPhotos = ({ id }: BegunInspection, item: string, photos: File[]) =>
  keepDraftPhotos(id, item, photos)

export const throwAway = ({ id }: BegunInspection) => forgetInspection(id)
