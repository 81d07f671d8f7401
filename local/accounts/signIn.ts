import type { Local } from '../http.ts'
import { accountWith } from './passwords.ts'
import { refusal } from './refusal.ts'
import { openSession } from './sessions.ts'
import { Tries } from './tries.ts'

const TEN_MINUTES = 600_000
const forOneAccount = new Tries(10, TEN_MINUTES)
/** A whole site can share one address. */
const fromOneAddress = new Tries(300, TEN_MINUTES)

/** The same refusal, after the same work, whether or not the email has an account. */
export async function signIn(local: Local, address: string, email: string, password: string) {
  const account = `${address} ${email.toLowerCase()}`
  forOneAccount.take(account)
  fromOneAddress.take(address)
  const session = await local.database.asHost(async (transaction) => {
    const id = await accountWith(transaction, email, password)
    return id && openSession(local, transaction, id)
  })
  if (!session) throw refusal(400, 'invalid_credentials', 'Invalid login credentials')
  forOneAccount.giveBack(account)
  fromOneAddress.giveBack(address)
  return session
}
