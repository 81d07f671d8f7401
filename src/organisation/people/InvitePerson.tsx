/*
 * Puts up the button that opens the invitation dialog, and passes its own props on to it.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import { InviteDialog } from './InviteDialog'
import type { PeopleControls } from './peopleControls'

interface InvitePersonProps {
  controls: PeopleControls
  onInvited: () => void
}

export function InvitePerson(props: InvitePersonProps) {
  const { t } = useTranslation('people')
  // The dialog is mounted only while this is true, so each opening starts with an empty form.
  const [isOpen, setOpen] = useState(false)
  return (
    <>
      <Button onClick={() => setOpen(true)}>{t('invite.action')}</Button>
      {isOpen && <InviteDialog {...props} onClose={() => setOpen(false)} />}
    </>
  )
}
