import i18next from 'i18next'
import { publicOrigin } from '@/core/publicOrigin'
import { ok, type ServiceResult } from '@/core/serviceResult'
import { printWhenReady } from '@/documents/printWhenReady'
import { effectiveLimitValues } from '@/limits/limitEvaluation'
import { policyService } from '@/limits/policyService'
import { attachmentsRepository } from '@/organisation/attachmentsRepository'
import { organizationService } from '@/organisation/organizationService'
import { permitRepository } from '../permitRepository'
import { doubtsAboutNumbers, LIMITED_BY } from '../typeData/doubtsAboutNumbers'
import type { PrintedPermit } from './PermitDocument'

/** A permit as it is now, ready to be printed or saved. */
async function makeDocument(card: PrintedPermit) {
  const { id } = card
  const answer = await permitRepository.document(id)
  if (!answer.success) return answer
  const { content, closure } = answer.data
  const signatures = [...content.signoffs, ...closure.signoffs].flatMap(({ signature }) => signature ?? [])
  const limitedBy = LIMITED_BY[content.permitType]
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
    title: content.permitNumber,
    content: (
      <PermitDocument
        permit={answer.data}
        card={card}
        organization={organization?.name ?? ''}
        address={origin ? `${origin}/permits?focus=${id}` : null}
        pictures={pictures.data ?? {}}
        doubts={doubtsAboutNumbers(content.permitType, content.details, values)}
      />
    ),
  })
}

export async function downloadPermitPdf(permit: PrintedPermit): Promise<ServiceResult> {
  const made = await makeDocument(permit)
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
