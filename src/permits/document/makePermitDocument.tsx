import i18next from 'i18next'
import { formatMoment } from '@/core/formatMoment'
import { publicOrigin } from '@/core/publicOrigin'
import { ok, type ServiceResult } from '@/core/serviceResult'
import { printWhenReady } from '@/documents/printWhenReady'
import { effectiveLimitValues } from '@/limits/limitEvaluation'
import { policyService } from '@/limits/policyService'
import { attachmentsRepository } from '@/organisation/attachmentsRepository'
import { organizationService } from '@/organisation/organizationService'
import { isOver, type Permit } from '../permitRecords'
import { permitRepository } from '../permitRepository'
import { doubtsAboutNumbers, LIMITED_BY } from '../typeData/doubtsAboutNumbers'
import type { PrintedPermit } from './PermitDocument'

/** What somebody signed, and when. */
type Signed = Permit['signoffs'][number]

/** A permit as it is now, or as it was `signed`, ready to be printed or saved. */
async function makeDocument(card: PrintedPermit, signed?: Signed) {
  const { id } = card
  const answer = await permitRepository.document(id, signed?.copyId)
  if (!answer.success) return answer
  const { content, closure } = answer.data
  const signatures = [...content.signoffs, ...closure.signoffs].flatMap(({ signature }) => signature ?? [])
  // The limits of today say nothing about what was signed, nor about work that is over.
  const limitedBy = signed || isOver(card.status) ? undefined : LIMITED_BY[content.permitType]
  const [{ PermitDocument }, { data: organization }, pictures, limits] = await Promise.all([
    import('./PermitDocument'),
    organizationService.getCurrentOrganization(),
    attachmentsRepository.openUrls([...new Set(signatures)]),
    limitedBy && policyService.getGoverning(limitedBy, { projectId: card.projectId }),
  ])
  // A stricter limit of the company may be missing.
  if (limits && !limits.success) return limits
  const values = effectiveLimitValues(limits?.data.limits ?? [])
  const origin = publicOrigin()
  return ok({
    title: signed
      ? [
          content.permitNumber,
          i18next.t('permits:route.pdf.signedCopy'),
          // It names a file, too.
          formatMoment(signed.signedAt, i18next.language).replace(':', '.'),
        ].join(' - ')
      : content.permitNumber,
    content: (
      <PermitDocument
        permit={answer.data}
        card={card}
        signed={signed}
        organization={organization?.name ?? ''}
        address={origin ? `${origin}/permits?focus=${id}` : null}
        pictures={pictures.data ?? {}}
        doubts={signed ? [] : doubtsAboutNumbers(content.permitType, content.details, values)}
      />
    ),
  })
}

export async function downloadPermitPdf(permit: PrintedPermit, signed?: Signed): Promise<ServiceResult> {
  const made = await makeDocument(permit, signed)
  if (!made.success) return made
  const [{ makePdf }, { downloadBlob }] = await Promise.all([
    import('@/documents/pdf'),
    import('@/documents/downloadBlob'),
  ])
  downloadBlob(await makePdf(made.data.content, made.data.title), `${made.data.title}.pdf`)
  return ok()
}

/** Call it in the press itself, or phones refuse the window. */
export const printPermitDocument = (permit: PrintedPermit) =>
  printWhenReady(() => makeDocument(permit), i18next.t('permits:route.pdf.popupBlocked'))
