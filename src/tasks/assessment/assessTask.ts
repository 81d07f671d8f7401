import type { CalculationOutputKind } from '../calculatorKeys'
import { type Entries, type Fields, inputsFor, readAnswers } from '../forms/activityForm'
import { ACTIVITY_FORMS } from '../forms/activityForms'
import type { TranslateForm } from '../forms/fields'
import { describeUnfinished, findUnfinishedChecks } from '../forms/findUnfinishedChecks'
import { describeResult } from '../results/describeResult'
import type { Verdict } from '../results/statement'
import type { TaskDetail } from '../taskRepository'
import { fieldsOf } from './describeContext'

/** What is to be said before the work, the most urgent first. */
export const GROUPS = ['NOT_MET', 'TO_PROVIDE', 'DECIDE', 'UNTICKED', 'UNCHECKED', 'UNJUDGED'] as const

type Group = (typeof GROUPS)[number]

export interface Finding {
  group: Group
  text: string
  /** The part of the task's page that tells more. */
  place: string
}

/** Whether the work may begin: no; not yet; with what it needs; when somebody has looked again; yes. */
export type Readiness = 'STOP' | 'WAIT' | 'PROVIDE' | 'CONFIRM' | 'GO'

export interface Assessment {
  readiness: Readiness
  findings: Finding[]
  /** What was judged. */
  checked: CalculationOutputKind[]
}

export const placeOfResult = (id: string) => `result-${id}`
export const placeOfEntry = (key: string) => `entry-${key}`
export const PLACE_OF_RESULTS = 'results'

type Translate = TranslateForm & Parameters<typeof describeResult>[1]

/** These tell a size and judge nothing. */
const SIZES: CalculationOutputKind[] = ['volume', 'maxSlope']

/** On its card a statement may stand in the middle of a line. */
const asSentence = (text: string) => text.replace(/^\p{Ll}/u, (letter) => letter.toUpperCase())

const isTicked = ({ context }: TaskDetail, key: string) =>
  context.some(({ fieldKey, fieldValue }) => fieldKey === key && fieldValue === true)

type Verdicts = Map<CalculationOutputKind, Verdict | undefined>

/** Whether the work can begin without this check. */
const isNeedless = (kind: CalculationOutputKind, task: TaskDetail, verdicts: Verdicts) =>
  SIZES.includes(kind) ||
  (kind === 'fallClearance' && verdicts.get('fallProtectionTrigger') === 'MET') ||
  // 29 CFR 1926.1153(c)(1): whoever does all that Table 1 asks needs no samples.
  (kind === 'silicaExposure' && isTicked(task, 'table1ControlsFullyImplemented'))

function readResults(task: TaskDetail, t: Translate, language: string) {
  const verdicts: Verdicts = new Map()
  const findings: Finding[] = []
  // 29 CFR 1926.1408(a)(2)(i): a line that is dead and grounded may be approached, which the calculator is not told.
  const isLineDead = isTicked(task, 'lineDeenergizedAndGroundedConfirmed')
  for (const calculation of task.calculations) {
    const kind = calculation.outputs?.kind
    const { verdict, obstacles, unjudged } = describeResult(calculation, t, language)
    if (!kind || !verdict) continue
    verdicts.set(kind, verdict)
    const place = placeOfResult(calculation.id)
    const groupOf = (obstacle: Exclude<Verdict, 'MET'>): Group => {
      if (isLineDead && kind === 'powerLineClearance') return 'DECIDE'
      return obstacle === 'DECIDE' && isNeedless(kind, task, verdicts) ? 'UNJUDGED' : obstacle
    }
    findings.push(
      ...obstacles.map((one) => ({ group: groupOf(one.verdict), text: asSentence(one.text), place })),
      ...unjudged
        .filter((line) => !line.verdict)
        .map(({ text }) => ({ group: 'UNJUDGED' as const, text: `${t(`check.${kind}`)}: ${text}`, place })),
    )
  }
  return { verdicts, findings }
}

/** Duties that nobody has confirmed, and dangers that somebody has. */
function readBoxes({ activityKey, context }: TaskDetail, verdicts: Verdicts, t: TranslateForm): Finding[] {
  const fields = fieldsOf(activityKey)
  return context.flatMap(({ fieldKey, fieldValue }) => {
    const { names, orMet, label, asksFor } = fields[fieldKey] ?? {}
    if (!names || !label || fieldValue !== (names === 'danger')) return []
    const instead = orMet && verdicts.get(orMet)
    if (instead === 'MET' || instead === 'TO_PROVIDE') return []
    const place = placeOfEntry(fieldKey)
    return names === 'duty'
      ? { group: 'UNTICKED', text: t(label), place }
      : { group: 'TO_PROVIDE', text: t(asksFor!), place }
  })
}

const keptIn = ({ context }: TaskDetail) =>
  Object.fromEntries(context.map(({ fieldKey, fieldValue }) => [fieldKey, fieldValue]))

/** What the answers together ask for, where a form knows it. */
function readAnswersTogether(task: TaskDetail, t: TranslateForm): Finding[] {
  return Object.entries(ACTIVITY_FORMS[task.activityKey]?.asksFor?.(keptIn(task)) ?? {}).flatMap(
    ([key, text]) => (text ? { group: 'TO_PROVIDE', text: t(text), place: placeOfEntry(key) } : []),
  )
}

/** What stood in the form when the task was created, as far as the task keeps it. A number that it lacks was not there. */
function entriesBehind(task: TaskDetail, fields: Fields): Entries {
  const kept = keptIn(task)
  return Object.fromEntries(
    Object.entries(fields).map(([name, { storedAs = name, control, start }]) => {
      const value = kept[storedAs] ?? (control === 'number' ? '' : start)
      return [name, typeof start === 'string' ? String(value) : (value as Entries[string])]
    }),
  )
}

/** The checks without a result. One that was begun may hide a danger: the work waits for what it lacks. */
function findUnchecked(task: TaskDetail, verdicts: Verdicts, t: TranslateForm, language: string): Finding[] {
  const form = ACTIVITY_FORMS[task.activityKey]
  if (!form?.checks) return []
  const entries = entriesBehind(task, form.fields)
  const unfinished = findUnfinishedChecks(form, entries)
  return form
    .checks(readAnswers(form.fields, entries))
    .filter(({ kind }) => !verdicts.has(kind) && !isNeedless(kind, task, verdicts))
    .map((check) => {
      const begun = unfinished.find(({ kind }) => kind === check.kind)
      return {
        group: begun || inputsFor(check) ? 'DECIDE' : 'UNCHECKED',
        text: begun ? describeUnfinished(begun, t, language) : t(`check.${check.kind}`),
        place: PLACE_OF_RESULTS,
      }
    })
}

function readinessOf(findings: Finding[]): Readiness {
  const has = (...groups: Group[]) => findings.some(({ group }) => groups.includes(group))
  if (has('NOT_MET')) return 'STOP'
  if (has('DECIDE', 'UNTICKED')) return 'WAIT'
  if (has('TO_PROVIDE')) return 'PROVIDE'
  return findings.length > 0 ? 'CONFIRM' : 'GO'
}

/** Nothing where the activity has nothing to judge, or where what was judged could not be read. */
export function assessTask(task: TaskDetail, t: Translate, language: string): Assessment | null {
  if (task.unread.calculations !== undefined || task.unread.context !== undefined) return null
  const { verdicts, findings } = readResults(task, t, language)
  const all = [
    ...findings,
    ...readAnswersTogether(task, t),
    ...readBoxes(task, verdicts, t),
    ...findUnchecked(task, verdicts, t, language),
  ]
  const hasDuties = task.context.some(({ fieldKey }) => fieldsOf(task.activityKey)[fieldKey]?.names)
  if (verdicts.size === 0 && !hasDuties && all.length === 0) return null
  return { readiness: readinessOf(all), findings: all, checked: [...verdicts.keys()] }
}
