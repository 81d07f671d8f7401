import i18next from 'i18next'
import { apart } from '@/core/apart'
import { codeText } from '@/core/codeText'
import { foldText } from '@/core/words'
import { formatShortDate } from '@/core/formatShortDate'
import { shownText } from '@/core/shownText'
import { UNANSWERED } from '@/core/serviceResult'
import { textIn } from '@/core/translations'
import { permitRepository } from '@/permits/permitRepository'
import { fetchDashboard, type AttentionItem, type DashboardData } from '@/dashboard/fetchDashboard'
import { listed } from '../matching/listed'
import { subjectOf } from '../matching/spoken'
import { hasPhrase, hasWords, overlapScore, wordsIn } from '../matching/words'
import { recordPath, searchRecords, subtitleOf, type SearchHit } from '../recordSearch'
import type { AssistantContext, AssistantReply } from '../reply'
import { asks, withoutState } from './asks'
import { PHRASES, wants } from './phrases'
import { unsure } from './unsure'

// Answers that are made of the organisation's own records.

const t = i18next.getFixedT(null, ['assistant', 'dashboard', 'shell'])

const failed = (message: string): AssistantReply => ({ text: message, isFailure: true })

const dashboardLink = () => ({ label: t('openDashboard'), to: '/dashboard' })

/** A code may follow the name. */
const describeAttention = ({ kind, title, titleAr, sev }: AttentionItem) =>
  `${sev === 1 ? '🔴' : '🟠'} ${codeText('dashboard', 'attention.kind', kind)}: ${textIn(i18next.language, title, titleAr).split(' · ').map(shownText).join(' · ')}`

const MOST_ITEMS = 12

const RUNS_OUT = /EXPIR|_DUE$|CONTRACTOR_DOC|PERMIT_HANDOVER|INSPECTION_OVERDUE/
const asksWhatRunsOut = (question: string) =>
  hasPhrase(question, listed('expir, run out, runs out, هيخلص, هتخلص, خلصان, ينتهي, تنتهي, منتهي'))

/** What an item is found by. Whoever asks for certificates means those of workers, too, unless a machine is named. */
function wordsOf(item: AttentionItem, things: string[]) {
  const words = describeAttention(item)
  const asCertificate = `${words} certificate`
  return item.kind === 'CREDENTIAL_EXPIRED' && overlapScore(things, asCertificate) === 1
    ? asCertificate
    : words
}

/** Those items that a question names, such as certificates, and whether they are all that it names. None when it asks for all. */
function namedIn(question: string, attention: AttentionItem[]) {
  const things = subjectOf(withoutState(question))
  if (things.length === 0) return { named: [], isAll: false }
  // "Expire" also asks for what is still valid, "expired" does not.
  const subject = subjectOf(question).map((word) => word.replace(/^expires?$/, 'expir'))
  const scores = attention.map((item) => overlapScore(subject, wordsOf(item, things)))
  const best = Math.max(...scores)
  const named = best > 0 ? attention.filter((_, place) => scores[place] === best) : []
  return { named, isAll: named.some((item) => overlapScore(things, wordsOf(item, things)) === 1) }
}

const ofKind = (items: AttentionItem[], kind: string) => items.filter((item) => item.kind === kind).length

/** How many of these there are in all. The dashboard's list has no room for each. */
const countOf = (items: AttentionItem[], { attention, attentionByKind }: DashboardData) =>
  [...new Set(items.map(({ kind }) => kind))].reduce((sum, kind) => {
    const named = ofKind(items, kind)
    // Where a question names only some of a kind, nobody has counted the others that it names.
    const isWhole = named === ofKind(attention, kind)
    return sum + ((isWhole && attentionByKind?.[kind]) || named)
  }, 0)

const listItems = (items: AttentionItem[], data: DashboardData): AssistantReply => ({
  text: t('attentionIntro', { count: countOf(items, data) }),
  bullets: items
    .slice(0, MOST_ITEMS)
    .map((item) =>
      item.due
        ? `${describeAttention(item)} · ${apart(formatShortDate(item.due, i18next.language))}`
        : describeAttention(item),
    ),
  links: [dashboardLink()],
})

/** What somebody has to see to. */
export async function attentionReply(question: string): Promise<AssistantReply> {
  const { success, data, message } = await fetchDashboard()
  if (!success) return failed(message)
  const { named, isAll } = namedIn(question, data.attention)
  const running = asksWhatRunsOut(question) ? data.attention.filter(({ kind }) => RUNS_OUT.test(kind)) : []
  const attention = running.length > 0 ? running : data.attention
  const all = attention.length > 0 ? listItems(attention, data) : { text: t('attentionNone') }
  const about = subjectOf(withoutState(question))
  // "What is expiring?" names no thing, though some items have the very word.
  const namesNothing = about.every(asksWhatRunsOut) && !asks(question, 'state')
  const reply = named.length > 0 && !namesNothing ? listItems(named, data) : all
  // Of a thing that runs out in some months there is no item yet.
  return !isAll && (asks(question, 'when') || asks(question, 'leave')) ? unsure(reply) : reply
}

const general = (name: string) => (data: DashboardData) => data.kpis[name]
const ofAssets = (name: string) => (data: DashboardData) => data.assetKpis?.[name]

/** The figures that can be asked for, as the dashboard names them. */
const KPI_VALUES = {
  daysSinceLti: (data: DashboardData) => data.kpis.daysSinceLti ?? '—',
  incidentsOpen: general('incidentsOpen'),
  incidents30: general('incidents30'),
  awaitingAuthority: general('awaitingAuthority'),
  emergenciesOpen: general('emergenciesOpen'),
  capaOpen: general('capaOpen'),
  capaOverdue: general('capaOverdue'),
  myApprovals: general('myApprovals'),
  assetsActive: general('assetsActive'),
  assetsBlocked: ofAssets('blockedAssets'),
  inspectionsOverdue: ofAssets('overdueInspections'),
  calibrationsDue: ofAssets('calibrationsDueWithin30Days'),
  certificatesExpired: ofAssets('expiredCertificates'),
  workersActive: general('workersActive'),
  credentialsExpiring: general('credentialsExpiring30'),
  credentialsExpired: general('credentialsExpired'),
  toolboxThisMonth: general('toolboxThisMonth'),
  mocOpen: general('mocOpen'),
  mocTemporaryOverdue: general('mocTemporaryOverdue'),
  contractorDocsExpired: general('contractorDocsExpired'),
  drillsOverdue: general('drillsOverdue'),
}

/** Told only to whoever asks for them. */
const MORE_VALUES = {
  permitsActive: general('permitsActive'),
  permitsPendingReview: general('permitsPendingReview'),
  permitsSuspended: general('permitsSuspended'),
  observationsOpen: general('observationsOpen'),
  onSiteNow: general('onSiteNow'),
}

const ALL_VALUES = { ...KPI_VALUES, ...MORE_VALUES }
type Kpi = keyof typeof ALL_VALUES

/** Which figures a word in the question asks for. */
const KPI_TOPICS: { phrases: string; words?: string; kpis: Kpi[] }[] = [
  {
    phrases: 'حادث, حوادث, وشيك, near miss, اصابه, اصابات, مصابين, اتصاب, اصيب, incident, accident, injur',
    words: 'lti, hurt',
    kpis: ['daysSinceLti', 'incidentsOpen', 'incidents30', 'awaitingAuthority'],
  },
  { phrases: 'طوارئ, طواري, emergenc', kpis: ['emergenciesOpen'] },
  { phrases: 'تصحيحي, corrective, capa', kpis: ['capaOpen', 'capaOverdue'] },
  {
    phrases: 'اصول, معدات, معده, فحص, معايره, شهاد, asset, equipment, inspection, calibration, certificate',
    kpis: ['assetsActive', 'assetsBlocked', 'inspectionsOverdue', 'calibrationsDue', 'certificatesExpired'],
  },
  {
    phrases: 'عمال, عامل, worker, credential',
    kpis: ['workersActive', 'credentialsExpiring', 'credentialsExpired'],
  },
  { phrases: 'تغيير, moc, change', kpis: ['mocOpen', 'mocTemporaryOverdue', 'myApprovals'] },
  { phrases: 'محاضر, توعيه, toolbox', kpis: ['toolboxThisMonth'] },
  { phrases: 'مقاول, contractor', kpis: ['contractorDocsExpired'] },
  { phrases: 'تمرين, اخلاء, drill', kpis: ['drillsOverdue'] },
  { phrases: 'تصريح, تصاريح, permit', kpis: ['permitsActive', 'permitsPendingReview', 'permitsSuspended'] },
  { phrases: 'ملاحظه, ملاحظات, observation', kpis: ['observationsOpen'] },
]

const ON_SITE = listed('on site, onsite, في الموقع, بالموقع, موجود')

export const figuresNamedIn = (question: string) =>
  KPI_TOPICS.filter(
    ({ phrases, words }) =>
      hasPhrase(question, listed(phrases)) || (words && hasWords(question, listed(words))),
  ).flatMap(({ kpis }): Kpi[] =>
    // Of all workers, only some are there.
    kpis.includes('workersActive') && hasPhrase(question, ON_SITE) ? ['onSiteNow', ...kpis] : kpis,
  )

export const countsFigures = (question: string) =>
  wants(question, 'count') &&
  !asks(question, 'need') &&
  !/ (مره|times)( |$)/.test(foldText(question)) &&
  figuresNamedIn(question).length > 0

/** The figures that a question asks for; all of them when it names none. */
export async function kpiReply(question: string): Promise<AssistantReply> {
  const { success, data, message } = await fetchDashboard()
  if (!success) return failed(message)
  const asked = figuresNamedIn(question)
  const shown = asked.length > 0 ? [...new Set(asked)] : (Object.keys(KPI_VALUES) as Kpi[])
  const bullets = shown.map((kpi) => `${t(`dashboard:kpi.${kpi}`)}: ${ALL_VALUES[kpi](data) ?? 0}`)
  const topics = KPI_TOPICS.map(({ phrases }) => phrases)
  const about = subjectOf(withoutState(question))
  const isOnSite = shown[0] === 'onSiteNow'
  const told = [...bullets, ...topics, ...PHRASES.count, ...PHRASES.current, ...(isOnSite ? ON_SITE : [])]
  const untold = about.length - wordsIn(about, told.join(' ')).length
  const reply = {
    text: asked.length > 0 ? t('kpiTopicIntro') : t('kpiIntro'),
    bullets,
    links: [
      dashboardLink(),
      shown.includes('permitsActive')
        ? { label: t('shell:items.permits'), to: '/permits' }
        : { label: t('shell:items.hse'), to: '/hse' },
    ],
  }
  // The figures are those of the whole organisation: "incidents at berth 4" are not counted.
  // Where nobody clocks in, nobody knows who is on site.
  const isKnown = isOnSite ? untold === 0 && Boolean(data.kpis.onSiteNow) : untold <= 1
  return asked.length > 0 && !isKnown ? unsure(reply) : reply
}

const SHORTEST_QUERY = 2
const HITS = 5

interface FoundRecords extends AssistantReply {
  /** Only permits have all words of the text. */
  isOnPermits?: boolean
}

/** The records that a text finds; nothing when there are none. */
export async function searchReply(query: string): Promise<FoundRecords | null> {
  const q = query.trim()
  if (q.length < SHORTEST_QUERY) return { text: t('searchWhat') }
  const { success, data: hits, message } = await searchRecords(q, HITS)
  if (!success) return failed(message)
  if (hits.length === 0) return null
  const withAllWords = hits.filter(({ isMentioned }) => !isMentioned)
  return {
    text: t('searchIntro', { count: hits.length, q }),
    isOnPermits: withAllWords.length > 0 && withAllWords.every(({ kind }) => kind === 'PERMIT'),
    links: hits.map((hit) => ({
      label: `${codeText('assistant', 'kinds', hit.kind)}: ${describeHit(hit)}`,
      to: recordPath(hit),
    })),
  }
}

export const describeHit = (hit: SearchHit) =>
  [shownText(hit.title), subtitleOf(hit)].filter(Boolean).join(' · ')

const ENDED = ['CLOSED', 'CANCELLED', 'REJECTED', 'EXPIRED', 'EXTENDED']
const MOST_ATTENTION = 6

/** What is waiting for whoever asks: their steps on permits, their open requests, approvals, and what is urgent. */
export async function myWorkReply({ userId }: AssistantContext): Promise<AssistantReply> {
  const [permits, dashboard] = await Promise.all([permitRepository.list(), fetchDashboard()])
  const all = permits.data ?? []
  const steps = all.filter((permit) => permit.currentStage && permit.currentAssignee === userId)
  const requests = all.filter(({ requestedBy, status }) => requestedBy === userId && !ENDED.includes(status))
  const approvals = dashboard.data?.kpis.myApprovals ?? 0
  const bullets = [
    ...steps.map(
      ({ permitNumber, currentStage }) =>
        `🟢 ${t('agent.stepFor', { number: permitNumber, step: codeText('permits', 'route.stage', currentStage!) })}`,
    ),
    ...requests.map(({ permitNumber, permitType, status }) =>
      [
        `📄 ${permitNumber}`,
        codeText('permits', 'type', permitType),
        codeText('permits', 'status', status),
      ].join(' · '),
    ),
    ...(approvals ? [`✍️ ${t('agent.finalApprovals', { count: approvals })}`] : []),
    ...(dashboard.data?.attention ?? []).slice(0, MOST_ATTENTION).map(describeAttention),
  ]
  if (bullets.length === 0) {
    const unread = [permits, dashboard].find(({ code }) => code === UNANSWERED)
    return unread?.message ? failed(unread.message) : { text: t('agent.nothingWaiting') }
  }
  return {
    text: steps.length > 0 ? t('agent.waitingIntro', { count: steps.length }) : t('agent.attentionIntro'),
    bullets,
    links: [{ label: t('shell:items.permits'), to: '/permits' }, dashboardLink()],
  }
}
