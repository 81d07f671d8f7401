/*
 * Lists the corrective actions raised from one incident and, until it is closed, lets those who
 * can write add another. The loaded list may hold actions of other incidents, so it is narrowed by
 * sourceId first. The new action is typed into a draft kept under the incident's id, sent through
 * action.run and cleared before onChanged is called.
 */
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { formatShortDate } from '@/core/formatShortDate'
import { TranslatedText } from '@/core/TranslatedText'
import type { useLoaded } from '@/core/useLoaded'
import { useTyped } from '@/core/useTyped'
import { outcomeOf } from '@/registers/correctiveActionService'
import { Button } from '@/ui/Button'
import { DotLine } from '@/ui/DotLine'
import { Fold } from '@/ui/Fold'
import { FormGrid } from '@/ui/FormGrid'
import { Line, Lines } from '@/ui/Lines'
import { Note } from '@/ui/Note'
import { NotLoaded } from '@/ui/NotLoaded'
import { optionsOf } from '@/ui/optionsOf'
import { SelectField } from '@/ui/SelectField'
import { StatusBadge } from '@/ui/StatusBadge'
import { TextField } from '@/ui/TextField'
import { hseRepository } from '../hseRepository'
import type { IncidentAction } from '../incidentRecords'
import type { Assignee, IncidentPart } from './incidentPart'
import styles from './incidents.module.css'

/**
 * Stands in while nothing is typed; its keys are also the names that field accepts.
 */
const NEW = { title: '', assignee: '', due: '' }

interface IncidentActionsProps extends IncidentPart {
  /**
   * The whole state of loading and not just the list: a null value with a failure offers another
   * try, a null value without one says nothing yet.
   */
  actions: ReturnType<typeof useLoaded<IncidentAction[]>>
  /**
   * An action without an assignee and one whose assignee is not in here both show a dash.
   */
  names: Record<string, string>
  people: Assignee[]
  /**
   * Wider than the mayAct of IncidentDetails: whoever can write may add an action, without being
   * the reporter or the investigator.
   */
  canWrite: boolean
}

/** What is done so that an incident does not happen again. */
export function IncidentActions(props: IncidentActionsProps) {
  const { incident, action, onChanged, actions, names, people, canWrite } = props
  const { id, status } = incident
  const { t, i18n } = useTranslation(['hsePages', 'assets'])
  const [typed, change] = useTyped<typeof NEW>(`incident action ${id}`)
  const values = typed ?? NEW
  // Empty while the list is still null, so the note that there are none asks for actions.value,
  // too, and does not speak before that is known.
  const raised = (actions.value ?? []).filter(({ sourceId }) => sourceId === id)
  // Gives an input its name, value and handler in one go. The id in the name keeps the controls of
  // several incidents apart.
  const field = (name: keyof typeof NEW) => ({
    name: `action-${name}-${id}`,
    value: values[name],
    // At the first keystroke there is no draft, and NEW supplies the other fields: typing "R" as
    // the title gives { title: 'R', assignee: '', due: '' }.
    onChange: ({ target }: { target: { value: string } }) =>
      change((before) => ({ ...(before ?? NEW), [name]: target.value })),
  })
  // An assignee or a date left blank is sent as null and not as ''. The title cannot be empty
  // after trimming, as the button is disabled until it holds more than spaces.
  const handleAdd = () =>
    action.run(
      `add action ${id}`,
      () =>
        hseRepository.createIncidentAction(
          id,
          values.title.trim(),
          values.assignee || null,
          values.due || null,
        ),
      {
        failed: t('saveError'),
        done: () => {
          change(() => null)
          return onChanged()
        },
      },
    )

  // A closed incident starts folded even with actions; their number is still in the summary.
  return (
    <Fold
      title={t('capa.title')}
      summary={raised.length}
      startsOpen={status !== 'CLOSED' && raised.length > 0}
    >
      <div className={styles.part}>
        {actions.value === null && actions.failure !== '' && (
          <NotLoaded onTryAgain={actions.reload}>{t('loadError')}</NotLoaded>
        )}
        {actions.value && raised.length === 0 && <Note>{t('capa.none')}</Note>}
        <Lines>
          {raised.map((one) => (
            <Line
              key={one.id}
              end={
                <StatusBadge status={outcomeOf(one)}>{t(`assets:capaStatus.${outcomeOf(one)}`)}</StatusBadge>
              }
            >
              <Link to={`/corrective-actions?focus=${one.id}`}>
                <TranslatedText text={one.title} />
              </Link>
              <DotLine>
                {(one.assignedUserId && names[one.assignedUserId]) ?? '—'}
                {one.dueDate && formatShortDate(one.dueDate, i18n.language)}
              </DotLine>
            </Line>
          ))}
        </Lines>
        {canWrite && status !== 'CLOSED' && (
          <>
            <FormGrid columns={3}>
              <TextField {...field('title')} label={t('capa.action')} />
              <SelectField
                {...field('assignee')}
                label={t('capa.assignee')}
                options={optionsOf(people, { none: '—' })}
              />
              <TextField {...field('due')} type="date" label={t('capa.due')} />
            </FormGrid>
            <div>
              <Button
                sends
                variant="ghost"
                disabled={!values.title.trim()}
                loading={action.busy === `add action ${id}`}
                onClick={handleAdd}
              >
                {t('capa.add')}
              </Button>
            </div>
          </>
        )}
      </div>
    </Fold>
  )
}
