import { useAuth } from './auth'
import { RefusalAhead } from './RefusalAhead'

/** How the backend refuses those who only read. */
const REFUSALS: Partial<Record<string, string>> = {
  viewer: 'VIEWERS HAVE READ-ONLY ACCESS',
  reviewer: 'REVIEWERS ONLY DECIDE ON RECORDS SENT TO THEM FOR FINAL APPROVAL',
}

/** For pages that offer everybody what only some may do: says so before anybody fills anything in. */
export function ReadersNotice() {
  const { profile } = useAuth()
  const refusal = profile && !profile.isOwner && REFUSALS[profile.roleKey]
  return refusal ? <RefusalAhead>{refusal}</RefusalAhead> : null
}
