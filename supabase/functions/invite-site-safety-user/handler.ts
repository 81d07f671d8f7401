import { answer } from '../shared/answer.ts'
import { callForPerson, callForProject } from '../shared/backend.ts'
import { MailsNotAllowed, sendMail } from '../shared/mail.ts'
import { type Handler, need, type Settings } from '../shared/settings.ts'
import { writeInvitation } from './invitation.ts'

/** In both languages, because it is shown as it stands. */
const NOT_SENT = `The invitation email could not be sent. Invite this person again to send a new code.
تعذّر إرسال رسالة الدعوة. ادعُ هذا الشخص مرة أخرى لإرسال رمز جديد.`
const NOT_ALLOWED = `The invitation email was not sent: your organisation's transfer policy does not allow emails. The owner can change it under Privacy governance.
لم تُرسل رسالة الدعوة: سياسة نقل البيانات في مؤسستك لا تسمح بالبريد الإلكتروني. يمكن للمالك تغييرها في حوكمة الخصوصية.`

interface Person {
  email: string
  fullName: string
  /** For a member of the organisation. */
  roleKey: string
  /** For someone of a contractor, who only sees the contractor's portal. */
  kind: 'contractor'
  contractorId: string
}

interface Invited {
  userId: string
  email: string
  organizationId: string
  organizationName: string
}

/** Invites a person, and mails them the code with which they open their account. */
export const handler: Handler = (request, settings) =>
  answer<Person>(request, async ({ kind, ...person }) => {
    const names = { p_email: person.email, p_full_name: person.fullName }
    const invited = await (kind === 'contractor'
      ? callForPerson<Invited>(request, settings, 'invite_norva_site_safety_contractor_user', {
          ...names,
          p_contractor_id: person.contractorId,
        })
      : callForPerson<Invited>(request, settings, 'invite_norva_site_safety_user', {
          ...names,
          p_role_key: person.roleKey,
        }))
    const emailError = await sendCode(settings, invited)
    return { userId: invited.userId, emailSent: !emailError, emailError }
  })

/** Answers why the mail could not be sent. The person is invited all the same, and can be invited again. */
async function sendCode(
  settings: Settings,
  { userId, email, organizationId, organizationName }: Invited,
): Promise<string | null> {
  try {
    const code = await callForProject<string>(settings, 'issue_norva_site_safety_invitation', {
      p_person_id: userId,
    })
    await sendMail(
      {
        organization: organizationId,
        to: email,
        ...writeInvitation(organizationName, code, need(settings, 'SITE_URL')),
      },
      settings,
    )
    return null
  } catch (error) {
    console.error(error)
    return error instanceof MailsNotAllowed ? NOT_ALLOWED : NOT_SENT
  }
}
