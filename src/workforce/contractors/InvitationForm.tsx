/*
 * Collects a name and a mail address and asks the portal service to invite that person for a
 * contractor. The outcome is not shown here but handed to the parent as text, after which the
 * fields are emptied and the parent's data reloaded.
 */
import { useTranslation } from 'react-i18next'
import { portalService } from '@/core/portalService'
import type { useAction } from '@/core/useAction'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { FormGrid } from '@/ui/FormGrid'
import { TextField } from '@/ui/TextField'
import { useFields } from '@/ui/useFields'

interface InvitationFormProps {
  contractorId: string
  action: ReturnType<typeof useAction>
  /** Says whether the mail went out. */
  onInvited: (said: string) => void
  reload: () => Promise<unknown>
}

const NOBODY = { fullName: '', email: '' }

/** Gives somebody of the contractor an account for its portal. */
export function InvitationForm({ contractorId, action, onInvited, reload }: InvitationFormProps) {
  const { t } = useTranslation('registers')
  const { values, field, change } = useFields(NOBODY, 'portal-')
  // The button's test and the call use the same trimmed texts, so what was tested is what is sent.
  const [fullName, email] = [values.fullName.trim(), values.email.trim()]

  function handleInvite() {
    // Clears the message of the previous invitation, which would otherwise stand beside the new
    // attempt.
    onInvited('')
    return action.run('invite', () => portalService.invite(contractorId, email, fullName), {
      failed: t('contractors.portal.sendError'),
      // Runs after a success only, so a failed attempt keeps what was typed. An invitation whose
      // mail did not go out still counts as a success and gets its own message.
      done: ({ emailSent }) => {
        onInvited(t(emailSent ? 'contractors.portal.emailed' : 'contractors.portal.notEmailed'))
        change(NOBODY)
        return reload()
      },
    })
  }

  return (
    <>
      <FormGrid columns={2}>
        <TextField {...field('fullName')} label={t('contractors.portal.fullName')} />
        <TextField {...field('email')} type="email" label={t('contractors.portal.email')} />
      </FormGrid>
      <ButtonRow>
        <Button
          size="sm"
          disabled={fullName === '' || !email.includes('@')}
          loading={action.busy === 'invite'}
          onClick={handleInvite}
        >
          {t('contractors.portal.invite')}
        </Button>
      </ButtonRow>
    </>
  )
}
