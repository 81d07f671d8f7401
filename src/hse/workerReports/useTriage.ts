import { useTranslation } from 'react-i18next'
import type { useAction } from '@/core/useAction'
import { useTyped } from '@/core/useTyped'
import { type TriageAction, type WorkerReport, workerReportRepository } from '../workerReportRepository'

const NOTHING = {
  risk: '',
  note: '',
  decision: '',
  permitId: '',
  category: 'OTHER',
  title: '',
  assigneeId: '',
  dueDate: '',
  feedback: '',
}
type Entries = typeof NOTHING

/** What is entered for the next decisions on a report: its forms share it, and each sends its own part. */
export function useTriage(
  report: WorkerReport,
  action: ReturnType<typeof useAction>,
  onChanged: () => Promise<unknown>,
) {
  const { t } = useTranslation('participation')
  const { id, risk, feedbackPublic } = report
  const [typed, setTyped] = useTyped<Partial<Entries>>(`worker report ${id}`)
  const entries = { ...NOTHING, risk: risk ?? '', feedback: feedbackPublic ?? '', ...typed }
  return {
    report,
    entries,
    field: (name: keyof Entries) => ({
      name: `${name}-${id}`,
      value: entries[name],
      onChange: ({ target }: { target: { value: string } }) =>
        setTyped((before) => ({ ...before, [name]: target.value })),
    }),
    /** For the button that takes a step with the entries of these names. */
    step: (step: TriageAction, ...names: (keyof Entries)[]) => ({
      loading: action.busy === step + id,
      onClick: () =>
        action.run(
          step + id,
          () =>
            workerReportRepository.triage(
              id,
              step,
              Object.fromEntries(names.map((name) => [name, entries[name] || null])),
            ),
          {
            failed: t('saveError'),
            done: () => {
              // What was sent stands with the report. The rest waits for its own button.
              setTyped((before) => ({
                ...before,
                ...Object.fromEntries(names.map((name) => [name, NOTHING[name]])),
              }))
              return onChanged()
            },
          },
        ),
    }),
  }
}

export type Triage = ReturnType<typeof useTriage>
