import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { Card } from '@/ui/Card'
import { Note } from '@/ui/Note'
import { NotLoaded } from '@/ui/NotLoaded'
import type { TaskDetail, TaskLists } from '../taskRepository'

/** What every card needs that shows one of the task's lists. */
export interface ListCardProps {
  unread: TaskDetail['unread']
  reload: () => Promise<void>
}

interface TaskCardProps extends ListCardProps {
  list: keyof TaskLists
  title: ReactNode
  /** What to say when the list is known to be empty. */
  none?: string | false
  children: ReactNode
}

/** A card about one of the task's lists. One that could not be read is not passed off as empty. */
export function TaskCard({ list, title, none, unread, reload, children }: TaskCardProps) {
  const { t } = useTranslation('tasks')
  const isKnown = unread[list] === undefined
  return (
    <Card title={title}>
      {!isKnown && <NotLoaded onTryAgain={reload}>{t('unread')}</NotLoaded>}
      {children}
      {isKnown && none && <Note>{none}</Note>}
    </Card>
  )
}
