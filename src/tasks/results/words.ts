import type english from '@/locales/en'
import type { Statement, Verdict } from './statement'

type Texts = typeof english.taskResults
type FormTexts = typeof english.tasks
type PhraseOf<Group> = { [Key in keyof Group]: Group[Key] extends string ? Key : never }[keyof Group]
type CardKey = PhraseOf<Texts>
type ReportKey = PhraseOf<Texts['reportResult']>
/** Both places have words for these. */
type SharedKey = CardKey & ReportKey
/** Both places have words for the codes of these. */
type CodeGroup = 'seTier' | 'sdMonitoring'
type CodeOf<Group extends keyof Texts> = string & keyof Texts[Group]
type CodeKey = { [Group in CodeGroup]: `${Group}.${CodeOf<Group>}` }[CodeGroup]
type Values = Record<string, string>

type ResultKey =
  | CardKey
  | CodeKey
  | `riskCategory.${CodeOf<'riskCategory'>}`
  | `reportResult.${ReportKey | CodeKey}`
  | `unjudged.${CodeOf<'unjudged'>}`
/** What was asked in the form. */
type FormKey = 'workingHeightLabel' | `hazardClass.${keyof FormTexts['hazardClass']}`

/** The `t` of any screen that has loaded the namespaces `tasks` and `taskResults`. */
export type Translate = (key: `taskResults:${ResultKey}` | `tasks:${FormKey}`, values?: Values) => string

type Answer = boolean | null | undefined

/** For a judgement that does not stand beside its measure. */
export const withMeasure = (measure: string, judgement: Statement | false) =>
  judgement && { ...judgement, alone: `${measure} · ${judgement.text}` }

export const as = (verdict: Verdict | undefined, text: string): Statement => ({ text, verdict })

/**
 * The words of one place. The task page's cards are composed of short phrases, each behind its title; the printed
 * report has sentences of its own for the same statements.
 */
export function wordsOf(place: 'card' | 'report', translate: Translate) {
  const onCard = place === 'card'
  const t = (key: ResultKey, values?: Values) => translate(`taskResults:${key}`, values)
  const say = (key: SharedKey | CodeKey, values?: Values) => t(onCard ? key : `reportResult.${key}`, values)
  const tell = (key: ReportKey, cardText: string, values?: Values) =>
    onCard ? cardText : t(`reportResult.${key}`, values)
  return {
    t,
    asked: (key: FormKey) => translate(`tasks:${key}`),
    onCard,
    say,
    /** Where the card composes its statement from several phrases. */
    tell,
    /** A value behind its name. */
    measured: (key: SharedKey, cardValue: string, values: Values) =>
      tell(key, `${t(key)}: ${cardValue}`, values),
    /** Whether something is as it should be, with the measure that it was held to. Nothing when this was not judged. */
    judged: (answer: Answer, ifTrue: SharedKey, ifFalse: SharedKey, measure?: string) =>
      answer != null &&
      as(answer ? 'MET' : 'NOT_MET', [measure, say(answer ? ifTrue : ifFalse)].filter(Boolean).join(' · ')),
    /** Whether something has to be there that nobody has spoken of yet. */
    needed: (answer: Answer, ifTrue: SharedKey, ifFalse: SharedKey) =>
      answer != null && as(answer ? 'TO_PROVIDE' : 'MET', say(answer ? ifTrue : ifFalse)),
    /** A stored code in words, or as it is when it is a new one. */
    coded: (key: CodeKey) => say(key, { defaultValue: key.slice(key.indexOf('.') + 1) }),
    /** Only the card says first what it speaks of. */
    titled: (title: CardKey, text: string) => (onCard ? `${t(title)}: ${text}` : text),
  }
}

export type Words = ReturnType<typeof wordsOf>

/** Another version of the calculator may have left the number out, or words in its place. */
const NOT_STORED = '—'

/** As short as it is exact, to a tenth of a millimetre: 20 ft, not 19.999999999999996 ft. */
export const plain = (value: number | null | undefined) =>
  typeof value === 'number' ? String(Math.round(value * 10_000) / 10_000) : NOT_STORED

export const fixed = (value: number | null | undefined, decimals: number) =>
  typeof value === 'number' ? value.toFixed(decimals) : NOT_STORED
