import i18next from 'i18next'
import { isForbidden } from '@/assets/BlockedNotice'
import { assetService } from '@/assets/assetService'
import { mayBeUsed } from '@/assets/assetRecords'
import { currentCertificates, isExpired } from '@/assets/certificates'
import { describeReason } from '@/assets/describeReason'
import { maintenanceService } from '@/assets/maintenanceService'
import { apart } from '@/core/apart'
import { codeText } from '@/core/codeText'
import { formatMoment } from '@/core/formatMoment'
import { formatShortDate } from '@/core/formatShortDate'
import { bareWords } from '@/core/finding'
import { reasonText } from '@/core/reasonText'
import { shownText } from '@/core/shownText'
import { fetchTexts, textIn } from '@/core/translations'
import { blockerText } from '@/permits/blockerText'
import { permitRepository } from '@/permits/permitRepository'
import { registersRepository } from '@/registers/registersRepository'
import { workforceRepository } from '@/workforce/workforceRepository'
import { stripPhrases } from '../matching/words'
import { recordPath, searchRecords, type SearchHit } from '../recordSearch'
import type { AssistantReply } from '../reply'
import { asks, namesPeople, ownerIn, withoutState } from './asks'
import { PHRASES } from './phrases'
import { countsFigures, describeHit } from './recordReplies'
import { unsure } from './unsure'

// How one machine, person, company or permit stands, as its record has it.

const TEXTS = ['assets', 'assetPages', 'workforce', 'hseRegisters', 'registers', 'permits'] as const
const t = i18next.getFixedT(null, ['assistant', ...TEXTS])

interface Standing {
  name: string
  status: string
  /** What speaks against it, and until when it holds. */
  lines: (string | false | null | undefined)[]
  /** Of a machine: nothing speaks against its use. */
  isAvailable?: boolean
  /** Of a machine: it is available, or only due for its inspection today. */
  mayBeUsed?: boolean
}

const day = (date: string | null) => formatShortDate(date, i18next.language)

const validity = (expiresAt: string | null, isOver: boolean) =>
  expiresAt && t(isOver ? 'workforce:cred.expiredOn' : 'workforce:cred.expiresOn', { date: day(expiresAt) })

const inOneLine = (...parts: (string | false | null | undefined)[]) => parts.filter(Boolean).join(' · ')

async function ofAsset(id: string): Promise<Standing | null> {
  const [assets, details, certificates, findings, maintenance] = await Promise.all([
    assetService.listAssets(),
    assetService.getDetails(id),
    assetService.listCertificates(id),
    assetService.listFindings(id),
    maintenanceService.getMaintenance(id),
  ])
  const asset = assets.data?.find((one) => one.id === id)
  if (!asset || !details.success) return null
  const { reasonsAgainstUse: reasons } = details.data
  const { name, assetCode, status, lastInspectedAt, nextDueAt, nextCalibrationAt } = asset
  const { lastResult, lastInspectorName } = maintenance.data?.inspection ?? {}
  const isOutOfUse = isForbidden(status) || reasons.length > 0
  const open = (findings.data ?? []).filter((finding) => finding.status === 'OPEN')
  return {
    name: inOneLine(shownText(name), assetCode),
    status: codeText('assets', 'status', status),
    isAvailable: status === 'AVAILABLE',
    mayBeUsed: mayBeUsed(status),
    lines: [
      isOutOfUse &&
        t(status === 'FAILED' ? 'assetPages:detail.failedNotice' : 'assetPages:detail.blockedNotice'),
      ...reasons.map(describeReason),
      // Of a machine that may be used, what somebody has found on it all the same.
      ...(isOutOfUse
        ? []
        : open.map(
            ({ description }) => `${t('assetPages:detail.findingsTitle')}: ${shownText(description)}`,
          )),
      ...[...currentCertificates(certificates.data ?? [])].map((one) =>
        inOneLine(apart(one.certificateType), validity(one.expiresAt, isExpired(one))),
      ),
      nextDueAt && `${t('assetPages:maintenance.nextInspection')}: ${day(nextDueAt)}`,
      nextCalibrationAt && `${t('assetPages:maintenance.nextCalibration')}: ${day(nextCalibrationAt)}`,
      lastInspectedAt &&
        inOneLine(
          `${t('assetPages:maintenance.lastInspection')}: ${day(lastInspectedAt)}`,
          lastResult && t(`assets:result.${lastResult}`),
          lastInspectorName && apart(lastInspectorName),
        ),
    ],
  }
}

async function ofWorker(id: string): Promise<Standing | null> {
  const { data } = await workforceRepository.listWorkers()
  const worker = data?.find((one) => one.id === id)
  if (!worker) return null
  const { fullName, jobTitle, status, credentials, requirementGaps, lastMedicalExam, contractorStatus } =
    worker
  const gaps = requirementGaps.map(({ titleEn, titleAr }) => textIn(i18next.language, titleEn, titleAr))
  return {
    name: inOneLine(fullName, jobTitle),
    status: status === 'INACTIVE' ? t('workforce:workers.inactive') : '',
    lines: [
      contractorStatus !== null &&
        contractorStatus !== 'ACTIVE' &&
        t('hseRegisters:workers.contractorSuspended'),
      lastMedicalExam?.result === 'UNFIT' && t('hseRegisters:workers.unfit'),
      gaps.length > 0 && `${t('workforce:workers.gaps')}: ${gaps.join('، ')}`,
      ...credentials
        .filter((one) => one.status !== 'WITHDRAWN')
        .map(({ name, state, expiresAt }) =>
          inOneLine(
            apart(name),
            t(`workforce:cred.states.${state}`),
            validity(expiresAt, state === 'EXPIRED'),
          ),
        ),
      credentials.length === 0 && t('workforce:cred.none'),
    ],
  }
}

async function ofContractor(id: string): Promise<Standing | null> {
  const [contractors, profile] = await Promise.all([
    registersRepository.listContractors(),
    registersRepository.getContractorProfile(id),
  ])
  const contractor = contractors.data?.find((one) => one.id === id)
  if (!contractor) return null
  return {
    name: contractor.name,
    status: codeText('registers', 'contractors.statuses', contractor.status),
    lines: [
      contractor.statusReason && shownText(contractor.statusReason),
      ...(profile.data?.eligibilityIssues ?? []).map(({ code, name, status, kind }) =>
        blockerText({ code, name: name ?? '', status: status ?? undefined, kind: kind ?? undefined }),
      ),
      ...(profile.data?.documents ?? [])
        .filter(({ expiresAt, state }) => expiresAt && state !== 'EXPIRED')
        .map(({ kind, expiresAt }) =>
          inOneLine(codeText('registers', 'contractors.docs.kinds', kind), validity(expiresAt, false)),
        ),
    ],
  }
}

async function ofPermit(id: string): Promise<Standing | null> {
  const { data: permit } = await permitRepository.read(id)
  if (!permit) return null
  const { permitNumber, permitType, status, validTo, currentStage, currentAssigneeName, performerName } =
    permit
  const reason = permit.suspendedReason ?? permit.rejectedReason
  return {
    name: inOneLine(permitNumber, codeText('permits', 'type', permitType)),
    status: codeText('permits', 'status', status),
    lines: [
      reason && inOneLine(...reasonText(reason).split(' · ').map(shownText)),
      performerName && `${t('permits:field.performer')}: ${performerName}`,
      currentStage && inOneLine(codeText('permits', 'route.stage', currentStage), currentAssigneeName),
      ...permit.blockers.map(blockerText),
      t('permits:route.until', { date: formatMoment(validTo, i18next.language) }),
    ],
  }
}

const STANDINGS: Record<string, (id: string) => Promise<Standing | null>> = {
  ASSET: ofAsset,
  WORKER: ofWorker,
  CONTRACTOR: ofContractor,
  PERMIT: ofPermit,
}

const MOST_NAMED = 5

/** "PTW-00008", "ptw 8" and "permit no. 8" are one. */
const PERMIT_NUMBER = /^(?:ptw|(?:permit|تصريح)(?: ptw)?) (?:no |number |رقم )?0*(\d+)$/

async function permitIn(question: string): Promise<SearchHit[]> {
  const named = withoutState(stripPhrases(question, PHRASES.search))
  const number = PERMIT_NUMBER.exec(bareWords(named).join(' '))?.[1]
  if (!number) return []
  const { data } = await permitRepository.list()
  return (data ?? [])
    .filter(({ permitNumber }) => permitNumber.replace(/^\D*0*/, '') === number)
    .map(({ id, permitNumber }) => ({ kind: 'PERMIT', id, title: permitNumber, subtitle: null }))
}

/** The machines, people and companies that words name. Permits are named by their number alone. */
async function search(words: string) {
  const { data } = await searchRecords(words, MOST_NAMED)
  return (data ?? []).filter(({ kind }) => kind in STANDINGS && kind !== 'PERMIT')
}

/** Whether a question has a record's whole name, or its code. One word alone may be another one. */
const isNamedIn = (question: string) => {
  const asked = ` ${bareWords(question).join(' ')} `
  return ({ title, subtitle }: SearchHit) =>
    [/\S\s+\S/.test(title) && title, /\d/.test(subtitle ?? '') && subtitle].some(
      (name) => name && asked.includes(` ${bareWords(name).join(' ')} `),
    )
}

/** The records that a question is about, where it asks nothing but how they stand. */
async function recordsIn(question: string): Promise<SearchHit[]> {
  const permits = await permitIn(question)
  if (permits.length > 0) return permits
  const found = (await search(ownerIn(question))).filter(({ isMentioned }) => !isMentioned)
  const isAboutState = asks(question, 'state') || asks(question, 'past') || asks(question, 'when')
  // Without such a word "scaffold" is a kind of work, and "SF-0012" still one scaffold.
  return isAboutState ? found : found.filter(isNamedIn(question))
}

const MOST_LINES = 3

const heading = ({ name, status }: Standing) => [`**${name}**`, status].filter(Boolean).join(' — ')
const linesOf = ({ lines }: Standing) => lines.filter((line): line is string => Boolean(line))

const linksTo = (records: SearchHit[]) =>
  records.map((one) => ({ label: describeHit(one), to: recordPath(one) }))

/** Answers how what a question names stands: of one record all that matters, of several the first of it. */
export async function namedReply(question: string): Promise<AssistantReply | null> {
  const records = countsFigures(question) ? [] : await recordsIn(question)
  if (records.length === 0) return null
  const links = linksTo(records)
  const found = { text: t('searchIntro', { count: records.length, q: ownerIn(question) }), links }
  await fetchTexts(...TEXTS)
  const read = await Promise.all(records.map(({ kind, id }) => STANDINGS[kind]!(id)))
  const standings = read.filter((one) => one !== null)
  // What could not be read may be what was asked for: whoever asks chooses.
  if (standings.length < records.length) return found
  // "The crane" may be any of them, too. Where none may be used, that is told at once.
  const isUnclear = records.some((one) => one.kind === 'ASSET' && !isNamedIn(question)(one))
  if (isUnclear && standings.some((one) => one.mayBeUsed)) return found
  // That a forklift is available does not say that it may lift people.
  if (namesPeople(question) && standings.some(({ name, isAvailable }) => isAvailable && !namesPeople(name)))
    return null
  const [standing, ...others] = standings
  if (others.length === 0) return { text: heading(standing!), bullets: linesOf(standing!), links }
  return {
    ...found,
    bullets: standings.map((one) => [heading(one), ...linesOf(one).slice(0, MOST_LINES)].join('\n')),
  }
}

/** Of the permit whose number stands in a "why", how it stands. */
async function permitAskedWhy(question: string) {
  const [number] = /ptw \d+/.exec(bareWords(question).join(' ')) ?? []
  return number && asks(question, 'why') ? namedReply(number) : null
}

/** An answer that knows too little leads at least to the records that the question names. */
export async function withNamedRecords(question: string, reply: AssistantReply): Promise<AssistantReply> {
  if (reply.confidence !== 'LOW' && !reply.needsAi) return reply
  const permit = await permitAskedWhy(question)
  if (!permit?.bullets) {
    const named = permit?.links ?? linksTo(await search(question))
    return { ...reply, links: [...(reply.links ?? []), ...named] }
  }
  // What the library says of such work still helps, the nearest help topic does not.
  const { bullets = [], sources } = reply
  return unsure({ ...permit, sources, bullets: [...permit.bullets, ...(sources ? bullets : [])] })
}
