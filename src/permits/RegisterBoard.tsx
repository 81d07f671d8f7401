import { useTranslation } from 'react-i18next'
import { now } from '@/core/clock'
import { CardGrid } from '@/ui/CardGrid'
import { Card } from '@/ui/Card'
import { LinkButton } from '@/ui/LinkButton'
import { StatusBadge } from '@/ui/StatusBadge'
import { REGISTER_GROUPS, type RegisterGroup } from './registerGroups'
import type { PermitPage } from './usePermitPage'

const URGENT: RegisterGroup[] = ['handover', 'suspended', 'simops', 'expiring']
const SHOWN = 8

const badgeOf = (group: RegisterGroup, count: number) => {
  if (count === 0) return 'VALID'
  return URGENT.includes(group) ? 'EXPIRED' : 'PENDING'
}

interface RegisterBoardProps {
  page: PermitPage
  onOpen: (permitId: string) => void
}

/** All live permits by what they wait for. */
export function RegisterBoard({ page: { permits }, onOpen }: RegisterBoardProps) {
  const { t } = useTranslation('permits')
  const moment = now()
  return (
    <CardGrid>
      {(Object.keys(REGISTER_GROUPS) as RegisterGroup[]).map((group) => {
        const members = permits.filter((permit) => REGISTER_GROUPS[group](permit, moment))
        return (
          <Card key={group}>
            <strong>{t(`register.${group}`)}</strong>{' '}
            <StatusBadge status={badgeOf(group, members.length)}>{members.length}</StatusBadge>
            {members.slice(0, SHOWN).map(({ id, permitNumber, permitType, area }) => (
              <div key={id}>
                <LinkButton onClick={() => onOpen(id)}>
                  {[permitNumber, t(`type.${permitType}`), area].filter(Boolean).join(' · ')}
                </LinkButton>
              </div>
            ))}
            {members.length > SHOWN && t('register.more', { count: members.length - SHOWN })}
          </Card>
        )
      })}
    </CardGrid>
  )
}
