/*
 * Sorts the permits into the groups of REGISTER_GROUPS and shows a card for each group, with its
 * count and its first permits as links. A group is a test on one permit and the present moment, so
 * a permit can stand in several cards or in none. Nothing is fetched here: the permits come with
 * the page, and a click hands the id to onOpen.
 */
import { useTranslation } from 'react-i18next'
import { now } from '@/core/clock'
import { TranslatedText } from '@/core/TranslatedText'
import { CardGrid } from '@/ui/CardGrid'
import { Card } from '@/ui/Card'
import { DotLine } from '@/ui/DotLine'
import { Line, Lines } from '@/ui/Lines'
import { LinkButton } from '@/ui/LinkButton'
import { StatusBadge } from '@/ui/StatusBadge'
import { REGISTER_GROUPS, type RegisterGroup } from './registerGroups'
import type { PermitPage } from './usePermitPage'

const URGENT: RegisterGroup[] = ['handover', 'suspended', 'simops', 'expiring']
/**
 * A group of 11 shows 8 links and then says that 3 more belong to it. The badge still counts all
 * 11.
 */
const SHOWN = 8

/**
 * An empty group is VALID even if it is urgent: suspended gives VALID with 0 members and EXPIRED
 * with 2, where a group outside URGENT gives PENDING.
 */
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
  // Read once for all groups, so that a permit close to a time limit is not judged by two
  // different moments.
  const moment = now()
  return (
    <CardGrid>
      {(Object.keys(REGISTER_GROUPS) as RegisterGroup[]).map((group) => {
        const members = permits.filter((permit) => REGISTER_GROUPS[group](permit, moment))
        return (
          <Card
            key={group}
            title={t(`register.${group}`)}
            summary={<StatusBadge status={badgeOf(group, members.length)}>{members.length}</StatusBadge>}
          >
            <Lines>
              {members.slice(0, SHOWN).map(({ id, permitNumber, permitType, area }) => (
                <Line key={id}>
                  <LinkButton onClick={() => onOpen(id)}>
                    <DotLine>
                      {permitNumber}
                      {t(`type.${permitType}`)}
                      {area && <TranslatedText text={area} />}
                    </DotLine>
                  </LinkButton>
                </Line>
              ))}
            </Lines>
            {members.length > SHOWN && t('register.more', { count: members.length - SHOWN })}
          </Card>
        )
      })}
    </CardGrid>
  )
}
