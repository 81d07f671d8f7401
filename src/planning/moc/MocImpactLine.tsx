/*
 * Shows one record touched by a change, with its state, the reason, any decision made and, for a
 * reader who may decide, the controls for a new decision. A picked action and its note live in
 * local state until `onDecide` is called. The caller does the sending and gets a `done` callback
 * that empties both. Until something is picked, the saved action is the one shown as selected.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { apart } from '@/core/apart'
import { codeText } from '@/core/codeText'
import { formatMoment } from '@/core/formatMoment'
import { TranslatedText } from '@/core/TranslatedText'
import { textIn } from '@/core/translations'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Choice } from '@/ui/Choice'
import { DotLine } from '@/ui/DotLine'
import { Line } from '@/ui/Lines'
import { StatusBadge } from '@/ui/StatusBadge'
import { TextField } from '@/ui/TextField'
import { type ImpactAction, MOC_IMPACT_ACTIONS, type MocImpact } from '../mocRepository'
import { impactObjectPath } from './impactObjectPath'

/**
 * Of the lists in `MOC_IMPACT_ACTIONS`, only the one for PERMIT holds these two. They colour both
 * the option and the confirming button as dangerous.
 */
const stopsWork = (action: ImpactAction) => action === 'SUSPEND' || action === 'STOP'

interface MocImpactLineProps {
  impact: MocImpact
  mayDecide: boolean
  isBusy: boolean
  /**
   * The note arrives trimmed and not blank, since the button stays disabled otherwise.
   */
  onDecide: (action: ImpactAction, note: string, done: () => void) => Promise<boolean>
}

export function MocImpactLine({ impact, mayDecide, isBusy, onDecide }: MocImpactLineProps) {
  const { t, i18n } = useTranslation('moc')
  // Null means that nothing was picked in this session, even if the record has a saved action. The
  // note and the button depend on this value, so changing a saved decision takes a new pick first.
  const [chosen, setChosen] = useState<ImpactAction | null>(null)
  const [note, setNote] = useState('')
  const { id, objectType, action, status, resolution, cause } = impact
  // Resolved outranks the action when the badge is chosen. An open record is awaiting (warning)
  // once it has an action, and undecided (danger) while it has none.
  const isResolved = status === 'RESOLVED'

  return (
    <Line name={textIn(i18n.language, impact.label, impact.labelAr)}>
      <StatusBadge status={isResolved ? 'success' : action ? 'warning' : 'danger'}>
        {t(isResolved ? 'impacts.resolved' : action ? 'impacts.awaiting' : 'impacts.undecided')}
      </StatusBadge>{' '}
      <strong>{t(`impacts.object.${objectType}`)}</strong>{' '}
      <DotLine>
        <Link to={impactObjectPath(impact)}>
          <TranslatedText text={textIn(i18n.language, impact.label, impact.labelAr)} />
        </Link>
        {codeText('moc', 'impacts.reason', impact.reason).replace('{{cause}}', cause ?? '')}
      </DotLine>
      {action && (
        <DotLine>
          {t(`impacts.action.${action}`)}
          <TranslatedText text={impact.decisionNote} />
          {`${apart(impact.decidedByName)} ${formatMoment(impact.decidedAt, i18n.language, 'short')}`}
          {resolution && codeText('moc', 'impacts.resolution', resolution)}
          {!isResolved && t(`impacts.waiting.${objectType}`)}
        </DotLine>
      )}
      {mayDecide && (
        <Choice
          size="sm"
          label={t('impacts.decision')}
          value={chosen ?? action}
          disabled={isBusy}
          options={MOC_IMPACT_ACTIONS[objectType].map((value) => ({
            value,
            label: t(`impacts.action.${value}`),
            tone: stopsWork(value) ? 'danger' : 'neutral',
          }))}
          onChange={setChosen}
        />
      )}
      {mayDecide && chosen && (
        <>
          <TextField
            name={`impact-note-${id}`}
            label={t('impacts.note')}
            value={note}
            onChange={({ target }) => setNote(target.value)}
          />
          <ButtonRow>
            <Button
              size="sm"
              variant={stopsWork(chosen) ? 'danger' : 'primary'}
              disabled={note.trim() === ''}
              loading={isBusy}
              onClick={() =>
                onDecide(chosen, note.trim(), () => {
                  // Both are emptied only when `done` runs, so the pick and the typed note stay on
                  // screen until then. Afterwards the choice falls back to `impact.action`.
                  setChosen(null)
                  setNote('')
                })
              }
            >
              {t('impacts.decide')}
            </Button>
          </ButtonRow>
        </>
      )}
    </Line>
  )
}
