import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { personName } from '@/core/personName'
import { isPermitsOnlyRole } from '@/core/roles'
import { Button } from '@/ui/Button'
import { FormGrid } from '@/ui/FormGrid'
import { byName } from '@/ui/optionsOf'
import { Notice } from '@/ui/Notice'
import { SelectField } from '@/ui/SelectField'
import type { RecordType, SharePermission } from '../governanceRepository'
import type { Person } from '../peopleRepository'
import { permissionsFor } from './useSharing'

interface ShareFormProps {
  type: RecordType
  people: Person[]
  isSharing: boolean
  /** Answers whether it worked. */
  onShare: (userId: string, permission: SharePermission) => Promise<boolean>
}

export function ShareForm({ type, people, isSharing, onShare }: ShareFormProps) {
  const { t } = useTranslation('governance')
  const [userId, setUserId] = useState('')
  const [permission, setPermission] = useState<SharePermission>('VIEW')
  const permissions = permissionsFor(
    people.find(({ id }) => id === userId),
    type,
  )

  function choose(person: string) {
    setUserId(person)
    setPermission('VIEW')
  }

  async function handleShare() {
    if (await onShare(userId, permission)) choose('')
  }

  const isConfined = isPermitsOnlyRole(people.find(({ id }) => id === userId)?.roleKey, false)

  return (
    <>
      <FormGrid columns={3} gap="sm" alignItems="end">
        <SelectField
          name="sharePerson"
          label={t('sharing.person')}
          value={userId}
          options={[
            { value: '', label: '—' },
            ...byName(
              people.map((person) => ({
                value: person.id,
                label: `${personName(person)} · ${t(`role.${person.roleKey}`)}`,
              })),
            ),
          ]}
          onChange={(event) => choose(event.target.value)}
        />
        <SelectField
          name="shareAccess"
          label={t('sharing.access')}
          value={permission}
          options={permissions.map((value) => ({ value, label: t(`sharing.permission.${value}`) }))}
          onChange={(event) => setPermission(event.target.value as SharePermission)}
        />
        <Button loading={isSharing} disabled={!userId} onClick={handleShare}>
          {t('sharing.share')}
        </Button>
      </FormGrid>
      {isConfined && <Notice tone="warning">{t('sharing.permitsOnly')}</Notice>}
    </>
  )
}
