import { useAuth } from '@/core/auth'
import { FailureText } from '@/core/FailureText'
import { isOwnerOrAdmin } from '@/core/roles'
import { Note } from '@/ui/Note'

/** Everybody sees the buttons: who may press them is said beside them. */
export function DecidersNote() {
  const { profile } = useAuth()
  if (isOwnerOrAdmin(profile)) return null
  return (
    <Note>
      <FailureText>ONLY AN OWNER OR ADMIN CAN APPROVE OR REJECT POLICY RULES</FailureText>
    </Note>
  )
}
