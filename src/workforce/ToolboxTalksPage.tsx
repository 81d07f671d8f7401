/*
 * Lists toolbox talks, starts new ones and lets attendance be recorded inside each entry. Talks,
 * workers and member names load on their own, but the talks alone decide between loading, failure,
 * an empty list and the entries. Names typed for attendance are held here by talk id and handed
 * down, so closing an entry does not lose them. A new talk is opened and focused at once, and its
 * entry appears when the reload brings it.
 */
import { Plus } from 'lucide-react'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { ErrorMessage } from '@/core/ErrorMessage'
import { canWriteRecords } from '@/core/roles'
import { ok } from '@/core/serviceResult'
import { useAction } from '@/core/useAction'
import { useFocusedRecord } from '@/core/useFocusedRecord'
import { useLoaded } from '@/core/useLoaded'
import { useTyped } from '@/core/useTyped'
import { useOrgLists } from '@/organisation/useOrgLists'
import { safetyRecordsService } from '@/registers/safetyRecordsService'
import { RegisterReportButtons } from '@/organisation/RegisterReportButtons'
import { Button } from '@/ui/Button'
import { Card } from '@/ui/Card'
import { EmptyState } from '@/ui/EmptyState'
import { LoadingState } from '@/ui/LoadingState'
import { NotLoaded } from '@/ui/NotLoaded'
import { PageLayout } from '@/ui/PageLayout'
import { RecordList } from '@/ui/RecordList'
import { NewTalkForm } from './toolbox/NewTalkForm'
import { TalkEntry } from './toolbox/TalkEntry'
import { workforceRepository } from './workforceRepository'

/**
 * Wraps the plain answer as a successful result, the form in which useLoaded is given its answers.
 */
const listNames = async () => ok(await safetyRecordsService.memberNames())

/** Short safety talks before the work begins, and who heard them. */
export function ToolboxTalksPage() {
  const { t } = useTranslation('workforce')
  const canWrite = canWriteRecords(useAuth().profile?.roleKey)
  const talks = useLoaded(() => workforceRepository.listTalks())
  const workers = useLoaded(() => workforceRepository.listWorkers())
  // Until the names arrive, or if they do not, an entry is drawn without its holder.
  const names = useLoaded(listNames)
  const { projects } = useOrgLists()
  const action = useAction()
  // The record from the address is just the starting value; a talk started here takes over the
  // focus afterwards.
  const [focusedId, focus] = useState(useFocusedRecord())
  // Kept apart from the focus, so opening or closing an entry does not change which one is
  // focused. One id means that one talk at most is open.
  const [openId, setOpenId] = useState(focusedId)
  const [isPlanning, setPlanning] = useState(false)
  // By talk: what was typed for one stays while another one is open.
  const [typedNames, changeTypedNames] = useTyped<Record<string, string>>('toolbox names')
  // People who no longer work here are not offered for attendance. The list is empty until the
  // workers have loaded.
  const activeWorkers = (workers.value ?? []).filter(({ status }) => status === 'ACTIVE')
  // True when loading failed and there is nothing to show. If talks are still held after a
  // failure, they stay on the screen under the error message, without the offer to try again.
  const isMissing = talks.failure !== '' && talks.value === null

  // Closes the form and points to the new talk before the list contains it; until then the id
  // matches no entry. The reload is returned so that the caller can wait for it.
  const handleStarted = (talkId: string) => {
    setPlanning(false)
    setOpenId(talkId)
    focus(talkId)
    return talks.reload()
  }

  // Typing replaces the text of one talk and copies the rest: with names held for t1, typing for
  // t2 leaves both. The update works from the latest value, and spreading one that is still empty
  // adds nothing.
  return (
    <PageLayout
      wide
      title={t('toolbox.title')}
      subtitle={t('toolbox.subtitle')}
      actions={
        <>
          <RegisterReportButtons reportId="toolbox" registers={() => import('./workforceReports')} />
          {canWrite && !isPlanning && (
            <Button onClick={() => setPlanning(true)}>
              <Plus size={16} aria-hidden />
              {t('toolbox.new')}
            </Button>
          )}
        </>
      }
    >
      <ErrorMessage>{action.error || talks.failure}</ErrorMessage>
      {isPlanning && (
        <Card>
          <NewTalkForm
            action={action}
            projects={projects}
            onStarted={handleStarted}
            onClose={() => setPlanning(false)}
          />
        </Card>
      )}
      {!talks.hasAnswered && <LoadingState />}
      {isMissing && <NotLoaded onTryAgain={talks.reload}>{t('loadError')}</NotLoaded>}
      {talks.value?.length === 0 && <EmptyState message={t('toolbox.none')} />}
      {talks.value && talks.value.length > 0 && (
        <RecordList>
          {talks.value.map((talk) => (
            <TalkEntry
              key={talk.id}
              talk={talk}
              projectName={projects.find(({ id }) => id === talk.projectId)?.name}
              holder={names.value?.[talk.conductedBy]}
              isFocused={talk.id === focusedId}
              isOpen={talk.id === openId}
              onToggle={() => setOpenId(talk.id === openId ? null : talk.id)}
              workers={activeWorkers}
              canWrite={canWrite}
              action={action}
              onSaved={talks.reload}
              failed={t('saveError')}
              typedNames={typedNames?.[talk.id] ?? ''}
              onTypeNames={(text) => changeTypedNames((typed) => ({ ...typed, [talk.id]: text }))}
            />
          ))}
        </RecordList>
      )}
    </PageLayout>
  )
}
