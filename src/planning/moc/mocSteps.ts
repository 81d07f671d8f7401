import { canWriteRecords, isOwnerOrAdmin } from '@/core/roles'
import { MOC_REVIEW_ITEMS, type MocRecord } from '../mocRepository'

interface Reader {
  id: string
  isOwner: boolean
  roleKey: string
}

const FINISHED = ['CLOSED', 'CANCELLED', 'REJECTED']

/** Still being written, decided or carried out. */
export const isOpen = ({ status }: MocRecord) => !FINISHED.includes(status)

/** Also one that was refused after it was made: it counts until somebody cancels it as undone. */
export const isCurrent = (change: MocRecord) =>
  isOpen(change) || (change.status === 'REJECTED' && change.implementedBeforeApproval)

/** Somebody has to decide it, be it that it was done already. */
export const awaitsDecision = ({ status, implementedBeforeApproval, decidedAt }: MocRecord) =>
  status === 'SUBMITTED' || (status === 'IMPLEMENTED' && implementedBeforeApproval && !decidedAt)

export const isInPlace = ({ changeType, status }: MocRecord) =>
  changeType === 'TEMPORARY' && status === 'IMPLEMENTED'

/** Was to be undone before `today`. */
export const isPastEnd = (change: MocRecord, today: string) =>
  isInPlace(change) && change.endDate !== null && change.endDate < today

/** The review before start-up is answered now. An emergency does not wait for its approval. */
export const isInReview = ({ status, changeType }: MocRecord) =>
  status === 'APPROVED' || (status === 'SUBMITTED' && changeType === 'EMERGENCY')

/** How many questions of the review are settled. A "no" settles none. */
export const reviewed = ({ pssr }: MocRecord) =>
  MOC_REVIEW_ITEMS.filter((item) => pssr[item] && pssr[item].answer !== 'NO').length

/** What somebody may do with a change, as the page offers it. */
export function rightsOn(change: MocRecord, reader: Reader | null) {
  const isRequester = change.createdBy === reader?.id
  const isOwner = reader?.isOwner ?? false
  const isWriter = canWriteRecords(reader?.roleKey)
  const isDecider = change.approverId === reader?.id || isOwner
  const keeps = isRequester || isOwnerOrAdmin(reader)
  const { status } = change
  return {
    isWriter,
    edits: isWriter && ((status === 'DRAFT' && keeps) || (status === 'REJECTED' && (isRequester || isOwner))),
    submits: isWriter && status === 'DRAFT' && keeps,
    decides: isDecider && awaitsDecision(change) && !isRequester,
    waits: !isDecider && awaitsDecision(change),
    implements: isWriter && isInReview(change),
    closes: isWriter && status === 'IMPLEMENTED',
    cancels: isWriter && keeps && ['DRAFT', 'SUBMITTED', 'APPROVED', 'REJECTED'].includes(status),
    decidesImpacts: isWriter && isOpen(change) && (isDecider || isOwnerOrAdmin(reader)),
    scans: isWriter && isOpen(change) && status !== 'DRAFT',
    addsActions: isWriter && status !== 'CLOSED' && status !== 'CANCELLED',
  }
}

export type MocRights = ReturnType<typeof rightsOn>
