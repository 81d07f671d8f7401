import { getChecklistCopy, keepChecklistCopies, listChecklistCopies } from '@/offline/checklistCopies'
import { assetService } from '../assetService'
import type { Checklist } from './readChecklist'
import { readInspectors } from './readInspectors'

/** A checklist that this device has for when there is no network, with the code on the asset's label. */
export interface ReadyChecklist extends Checklist {
  qrToken?: string | null
}

/** A date that was suggested before the inspection would be wrong on its day. The backend knows the right one. */
export const keepReady = (checklists: ReadyChecklist[]) =>
  keepChecklistCopies(
    checklists.map((checklist) => ({
      id: checklist.asset.id,
      checklist: { ...checklist, suggestedNextDue: '' },
    })),
  ).catch(() => {})

export const findReady = async (assetId: string) =>
  (await getChecklistCopy(assetId).catch(() => undefined))?.checklist as ReadyChecklist | undefined

export const listReady = async () =>
  (await listChecklistCopies())
    .map(({ checklist }) => checklist as ReadyChecklist)
    .toSorted((one, other) => one.asset.name.localeCompare(other.asset.name))

/** Has what is due ready before its inspector goes where there is no network, and the page that shows it. */
export async function keepDueChecklists() {
  const [due, inspectors] = await Promise.all([assetService.getDueChecklists(), readInspectors()])
  if (!due.success) return
  const { assets, templates } = due.data
  await keepReady(
    assets.flatMap(({ qrToken, isScheduled, ...asset }) => {
      const template = templates.find(({ assetTypeId }) => assetTypeId === asset.typeId)
      if (!template) return []
      const { items } = template
      const checklist = { asset, template, items, inspectors, qrToken, isScheduled }
      return { ...checklist, suggestedNextDue: '', isInspectionRequired: true }
    }),
  )
}
