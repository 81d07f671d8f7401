/*
 * Shows one emergency drill as an entry that folds open, with its facts, its attachments and, for
 * those who may write, a small form for a follow-up action. The form keeps its own title and date,
 * and sends them through the action passed in from outside. After that the fields are emptied and
 * the parent is told through onSaved, since the drill and its count of actions come from there.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { formatMoment } from '@/core/formatMoment'
import type { useAction } from '@/core/useAction'
import { TranslatedText } from '@/core/TranslatedText'
import { AttachmentsCard } from '@/organisation/endingCards'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { DotLine } from '@/ui/DotLine'
import { Facts } from '@/ui/Facts'
import { FormGrid } from '@/ui/FormGrid'
import { RecordEntry } from '@/ui/RecordEntry'
import { TextField } from '@/ui/TextField'
import { useFields } from '@/ui/useFields'
import { registersRepository } from '@/registers/registersRepository'
import type { EmergencyDrill } from '@/registers/siteRecords'
import { typedText } from '@/core/typedText'
import { formatEvacuationTime } from '../evacuationTime'

/**
 * Both the first values of the form and what it returns to after an action was added.
 */
const NOTHING = { title: '', due: '' }

interface DrillEntryProps {
  drill: EmergencyDrill
  planTitle: string | undefined
  canWrite: boolean
  /**
   * Its busy value is compared with the drill's id, so the button shows loading only in the entry
   * whose request is running.
   */
  action: ReturnType<typeof useAction>
  onSaved: () => Promise<void>
}

/** How a drill went, what it taught, and what is done about it. */
export function DrillEntry({ drill, planTitle, canWrite, action, onSaved }: DrillEntryProps) {
  const { t, i18n } = useTranslation('registers')
  const [isOpen, setOpen] = useState(false)
  const { id, scenario, conductedAt, participants, evacuationSeconds, observations, lessons, actions } = drill
  // The drill's id in the prefix keeps the fields of two entries on one page apart.
  const { values, change, field } = useFields(NOTHING, `action-${id}-`)
  // Trimmed once for both uses: it is what gets sent, and when it is empty the button is disabled.
  const title = values.title.trim()
  // A date field left blank holds an empty string, which is sent as null.
  const handleAdd = () =>
    action.run(id, () => registersRepository.addDrillAction(id, title, values.due || null), {
      failed: t('saveError'),
      // The fields are emptied here and not at the click, so the typed text stays while the
      // request runs. The promise of onSaved is returned so that whoever calls done can wait for
      // it.
      done: () => {
        change(NOTHING)
        return onSaved()
      },
    })
  // A missing number of participants shows as a dash, but 0 stays 0. Attachments stand outside the
  // check for canWrite, so readers get that card too. Its prefix is the day part of the moment:
  // 2031-03-04T18:40:00Z gives 2031-03-04.
  return (
    <RecordEntry
      isOpen={isOpen}
      onToggle={() => setOpen(!isOpen)}
      title={
        <DotLine>
          {formatMoment(conductedAt, i18n.language)}
          {t(`emergency.scenario_.${scenario}`)}
        </DotLine>
      }
      about={typedText(lessons)}
      details={
        <DotLine>
          {planTitle ? <TranslatedText text={planTitle} /> : '—'}
          {`${t('emergency.participants')}: ${participants ?? '—'}`}
          {`${t('emergency.evacuation')}: ${formatEvacuationTime(evacuationSeconds)}`}
          {t('emergency.actions', { count: actions })}
        </DotLine>
      }
    >
      <Facts
        facts={[
          [t('emergency.observations'), typedText(observations), true],
          [t('emergency.lessons'), typedText(lessons), true],
        ]}
      />
      {canWrite && (
        <>
          <FormGrid columns={2}>
            <TextField {...field('title')} label={t('emergency.actionTitle')} />
            <TextField {...field('due')} type="date" label={t('emergency.actionDue')} />
          </FormGrid>
          <ButtonRow>
            <Button
              sends
              size="sm"
              variant="ghost"
              disabled={!title}
              loading={action.busy === id}
              onClick={handleAdd}
            >
              {t('emergency.addAction')}
            </Button>
          </ButtonRow>
        </>
      )}
      <AttachmentsCard folds entity="EMERGENCY_DRILL" entityId={id} prefix={conductedAt.slice(0, 10)} />
    </RecordEntry>
  )
}
