import { answer } from '../shared/answer.ts'
import { callForProject, Refusal, saveAccount } from '../shared/backend.ts'
import { networkOf } from '../shared/networkOf.ts'
import type { Handler, Settings } from '../shared/settings.ts'

interface Redemption {
  email: string
  verificationCode: string
  newPassword: string
}

interface Redeemed {
  personId: string
  email: string
  /** The account that the address already has. */
  accountId: string | null
}

/** Accounts that we open ourselves are not held to the project's own rule. */
const SHORTEST_PASSWORD = 10
/** In bytes, of which an Arabic letter has two. The project refuses more, but in no words for people. */
const LONGEST_PASSWORD = 72

/** Opens the account of an invited person with the code from their mail. Anyone may call this. */
export const handler: Handler = (request, settings) =>
  answer<Redemption>(request, async ({ email, verificationCode, newPassword }) => {
    if (typeof newPassword !== 'string' || newPassword.length < SHORTEST_PASSWORD) {
      throw new Refusal(`Password should be at least ${SHORTEST_PASSWORD} characters.`)
    }
    if (new TextEncoder().encode(newPassword).length > LONGEST_PASSWORD) {
      throw new Refusal('The password is too long: use at most 36 Arabic or 72 Latin letters.')
    }
    const redeemed = await callForProject<Redeemed | null>(settings, 'redeem_norva_site_safety_invitation', {
      p_email: email,
      p_code: digitsOf(verificationCode),
      p_network: networkOf(request),
    })
    if (!redeemed) throw new Refusal('INVALID OR EXPIRED INVITATION')
    await openAccount(settings, redeemed, newPassword)
    return null
  })

/** Arabic keyboards type digits of their own, and people add blanks. */
const digitsOf = (code: unknown) =>
  String(code ?? '')
    .replace(/[٠-٩۰-۹]/g, (digit) => String(digit.charCodeAt(0) & 15))
    .replace(/\D/g, '')

async function openAccount(
  settings: Settings,
  { personId, email, accountId }: Redeemed,
  password: string,
): Promise<void> {
  try {
    const id = await saveAccount(settings, accountId, { email, password })
    await callForProject(settings, 'activate_norva_site_safety_account', {
      p_person_id: personId,
      p_account_id: id,
    })
  } catch (error) {
    // A refused password must not cost the code.
    await callForProject(settings, 'reopen_norva_site_safety_invitation', { p_person_id: personId })
    throw error
  }
}
