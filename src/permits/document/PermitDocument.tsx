/*
 * Lays out one permit as a paper, from its header and facts through warnings, checks and form data
 * to signatures, closure and verification code. What it prints of the permit is passed in: the
 * content and approval come from permit, the present state from card. Without signed it is the
 * paper for the work, and approval, intactness, status and open reasons together decide its tone.
 * With signed it is only a copy of a signature, which has the tone of a stop and leaves out
 * reasons, maximum and closure. The values worked out before the markup serve several sections, so
 * that header and body agree.
 */
import type { TFunction } from 'i18next'
import { useTranslation } from 'react-i18next'
import { apart } from '@/core/apart'
import { now } from '@/core/clock'
import { codeText } from '@/core/codeText'
import { formatMoment } from '@/core/formatMoment'
import { reasonText } from '@/core/reasonText'
import { textIn } from '@/core/translations'
import { DocumentChecks } from '@/documents/DocumentChecks'
import { DocumentFacts } from '@/documents/DocumentFacts'
import { DocumentHeader } from '@/documents/DocumentHeader'
import { DocumentSection } from '@/documents/DocumentSection'
import { DocumentSignatures } from '@/documents/DocumentSignatures'
import { DocumentState } from '@/documents/DocumentState'
import { JoinedTexts } from '@/documents/JoinedTexts'
import { QrCode } from '@/documents/QrCode'
import { DotLine } from '@/ui/DotLine'
import { FromTo } from '@/ui/FromTo'
import { blockerText } from '../blockerText'
import {
  CHECK_SECTIONS,
  isDanger,
  isOver,
  type Permit,
  type PermitStatus,
  realBlockers,
  type SignoffRole,
} from '../permitRecords'
import { knownWords } from '../knownWords'
import type { DocumentSignoff, PermitDocument as Content } from '../permitRepository'
import { BURIED_LINES, PERMIT_TYPE_FIELDS } from '../typeData/typeFields'
import { warningText } from '../warningText'

/** What a permit's card knows of it besides what was signed. */
export type PrintedPermit = Pick<
  Permit,
  | 'id'
  | 'status'
  | 'currentStage'
  | 'blockers'
  | 'suspendedReason'
  | 'effectiveStart'
  | 'maxActiveUntil'
  | 'policy'
  | 'projectId'
>

/**
 * The content and the card come separately, and nothing here compares them, so the caller must
 * pass two that belong to the same permit.
 */
interface PermitDocumentProps {
  permit: Content
  card: PrintedPermit
  /** Whose signature it is a copy of: it must not be taken for the permit by which people work. */
  signed?: Permit['signoffs'][number]
  organization: string
  /** Opens the permit. None where the application has no address of its own. */
  address: string | null
  /** The addresses of the signatures' pictures by where they are stored. */
  pictures: Record<string, string>
  /** What is wrong with the numbers of its form. */
  doubts: string[]
}

/** An approved copy of these must not let anybody begin. */
const STOPPED: PermitStatus[] = ['SUSPENDED', 'EXPIRED', 'CANCELLED', 'REJECTED']

const HOUR_MS = 60 * 60 * 1000

/** Why approved work may not begin, as its card says it. */
function reasonsToWait(card: PrintedPermit, t: TFunction<'permits'>) {
  // Only these two statuses lie between approval and the start. For another status the list stays
  // empty, and the header judges by approval, intactness and status alone.
  if (card.status !== 'APPROVED' && card.status !== 'READY') return []
  // The map yields a new array, so the push below leaves the blockers of the card as they were.
  const blockers = realBlockers(card).map(blockerText)
  // Approved work without blockers still lacks its check before the start, so it gets this one
  // reason. Ready work without blockers gets none, which is what lets the header turn to ok.
  if (blockers.length === 0 && card.status === 'APPROVED') blockers.push(t('life.awaitsPrestart'))
  // A suspended permit has already returned above. A reason that is still set on an approved or
  // ready one therefore comes first and keeps the paper from the ok tone, even without blockers.
  return card.suspendedReason ? [apart(reasonText(card.suspendedReason)), ...blockers] : blockers
}

/**
 * Empty parts vanish together with their dot: a name with a null number gives the name alone, and
 * nothing but empty parts gives an empty string.
 */
const joined = (...parts: (string | false | null | undefined)[]) => parts.filter(Boolean).join(' · ')

/** People or machines, each with its own number, also where the next one is in other letters. */
const listOf = (all: (string | null)[][], between?: string) =>
  all.length > 0 && (
    <JoinedTexts
      between="، "
      parts={all.map((parts) => (
        <JoinedTexts key={parts.join()} parts={parts} between={between} />
      ))}
    />
  )

/** A permit as it hangs where the work is done. */
export function PermitDocument({
  permit,
  card,
  signed,
  organization,
  address,
  pictures,
  doubts,
}: PermitDocumentProps) {
  const { t, i18n } = useTranslation('permits')
  const { content, closure, links, approved, intact, hash } = permit
  // Conditions may be absent, and their length is read below, so an empty list stands in for them.
  const { permitType, details, signoffs, validFrom, validTo, conditions = [] } = content
  const { status, effectiveStart, maxActiveUntil } = card
  // The header tests this before isOver, so a status that is both stopped and over gets the tone
  // of a stop and not the neutral one.
  const isStopped = STOPPED.includes(status)
  // A missing moment becomes an empty string, which joined then drops and which leaves a fact such
  // as the closing time blank.
  const when = (at: string | null) => (at ? formatMoment(at, i18n.language) : '')
  // Taken once, so that the note in the header and the paragraph of reasons carry the same time.
  const printedAt = when(new Date(now()).toISOString())
  // A copy and an unapproved permit already have the tone of a stop, so they list no reasons. An
  // approved permit that was altered still lists them, though its tone is a stop as well.
  const waitsFor = signed || !approved ? [] : reasonsToWait(card, t)
  const hours = card.policy.maxActiveHours
  // Serves only until the work starts, when no end can be reckoned yet: 6:00 to 4:00 the next day
  // is 22 hours, more than a limit of 12, so the limit is printed as a number of hours. After the
  // start, maxActiveUntil is compared with validTo instead: with a start at 8:00 it is 20:00,
  // earlier than 4:00, so that moment is printed. Where the two are equal, or the period fits,
  // nothing is added. A permit with effectiveStart must also have maxActiveUntil.
  const hoursAskedFor = (Date.parse(validTo) - Date.parse(validFrom)) / HOUR_MS
  // Whoever has only the paper must not go on working until the end that was asked for.
  const maximum =
    !signed &&
    (effectiveStart
      ? Date.parse(maxActiveUntil!) < Date.parse(validTo) &&
        t('life.maxUntil', { date: when(maxActiveUntil), hours })
      : hoursAskedFor > hours && `${t('rules.maxActiveHours')}: ${t('life.hours', { hours })}`)
  // A contractor with its number goes before the company typed for the performer, which is used
  // only where no contractor is set.
  const company = content.contractor
    ? joined(content.contractor, content.contractorNumber)
    : content.performerCompany

  // Builds the line of one role from the list it is given. The list is a parameter because the
  // same roles sign twice: an EXECUTOR among the approvals, and again among the closure's signoffs
  // as the one who asks for it.
  const signature = (role: SignoffRole, label: string, those: DocumentSignoff[]) => {
    // The first signoff of the role counts if there are several. If there is none, name, note,
    // picture and the text instead stay undefined, and only the label is left, as a line that
    // waits for its signature.
    const signoff = those.find((one) => one.role === role)
    // The revision is noted only where it differs: a signature on revision 1 says so once the
    // content is at revision 2. The picture is looked up by where the signature is stored. The
    // text instead is set for each signoff, so one whose picture has no address still reads as
    // signed.
    return {
      role: label,
      name: signoff && joined(signoff.signerName, signoff.signerNumber),
      note:
        signoff &&
        joined(
          when(signoff.signedAt),
          signoff.signatureVersion !== null &&
            t('route.pdf.signatureVersion', { version: signoff.signatureVersion }),
          signoff.revision !== content.revision && t('route.pdf.revision', { revision: signoff.revision }),
        ),
      picture: signoff?.signature && pictures[signoff.signature],
      instead: signoff && t('route.decision.SIGNED'),
    }
  }
  // Three roles are printed even while unsigned, so that their open lines can be seen. The
  // contractor's safety officer appears only after signing, since an open line would suggest that
  // a signature is due. The array gives the order on the paper.
  const roles = (['EXECUTOR', 'WORK_SUPERVISOR', 'CONTRACTOR_SAFETY', 'HSE_SUPERVISOR'] as const).filter(
    (role) => role !== 'CONTRACTOR_SAFETY' || signoffs.some((signoff) => signoff.role === role),
  )

  // The tone is chosen by the first case that applies: a signed copy, a missing approval, an
  // altered content or a stopped status gives stop, work that is over gives neutral, open reasons
  // give attention, and only what is left gives ok. Facts that are spread from an empty array
  // leave no row, while description, area or workers keep theirs even when empty. Of a private
  // place only the kind reaches knownWords, and the last line counts those not listed: 6 known and
  // 2 listed leave 4. The verification shows the first 16 characters of the hash.
  return (
    <article>
      <DocumentHeader
        notes={[t('route.pdf.printed', { date: printedAt })]}
        title={`${t('pdfTitle')} - ${t(`type.${permitType}`)}`}
        number={joined(content.permitNumber, t('route.pdf.revision', { revision: content.revision }))}
        subject={
          signed && (
            <>
              {t('route.decision.SIGNED')} · <bdi>{signed.signerName}</bdi> · {when(signed.signedAt)}
            </>
          )
        }
        organization={organization}
        // The first page may hang without the others: it says by itself whether it may be relied on.
        state={
          signed
            ? { text: t('route.pdf.signedCopy'), tone: 'stop' }
            : {
                text: joined(
                  (isStopped || isOver(status)) && t(`status.${status}`),
                  approved
                    ? t('route.pdf.approvedCopy', { date: when(permit.approvedAt) })
                    : t('route.pdf.notApproved'),
                  approved && !intact && t('route.pdf.altered'),
                ),
                tone:
                  !approved || !intact || isStopped
                    ? 'stop'
                    : isOver(status)
                      ? 'neutral'
                      : waitsFor.length > 0
                        ? 'attention'
                        : 'ok',
              }
        }
        code={address && <QrCode text={address} size={84} />}
      />
      {waitsFor.length > 0 && (
        <p>
          {/* The paper hangs there for hours, and this may be met a minute later. */}
          <DocumentState text={`${printedAt}: ${waitsFor.join(' · ')}`} tone="attention" />
        </p>
      )}
      <DocumentFacts
        facts={[
          { name: t('field.description'), value: content.description },
          { name: t('field.project'), value: joined(content.project, content.site), isShort: true },
          { name: t('field.area'), value: joined(content.zone, content.area), isShort: true },
          {
            name: t('field.validity'),
            value: (
              <DotLine>
                <FromTo from={when(validFrom)} to={when(validTo)} />
                {maximum}
              </DotLine>
            ),
          },
          { name: t('field.performer'), value: joined(company, content.performerName) },
          ...(content.methodStatement
            ? [{ name: t('route.pdf.methodStatement'), value: content.methodStatement }]
            : []),
          ...(content.liftPlans ? [{ name: t('field.liftPlan'), value: content.liftPlans.join('، ') }] : []),
          {
            name: t('field.workers'),
            value: listOf(
              content.workers.map((worker) => [
                worker.name,
                worker.number,
                worker.acknowledgedAt &&
                  t('ack.done', {
                    date: when(worker.acknowledgedAt),
                    by: worker.acknowledgementRecordedBy,
                  }),
              ]),
            ),
          },
          {
            name: t('field.assets'),
            value: listOf(
              content.assets.map(({ name, code }) => [name, code]),
              ' ',
            ),
          },
          ...(content.isolations.length > 0
            ? [
                {
                  name: t('iso.permitTitle'),
                  value: content.isolations.map((plan) => (
                    <div key={plan.name}>
                      <DotLine>
                        {plan.name}
                        {t(`iso.status.${plan.status}`)}
                        {plan.verifiedByName}
                        {plan.verifiedAt && when(plan.verifiedAt)}
                        {plan.verificationNote}
                      </DotLine>
                      {plan.points.map((point) => (
                        <div key={point}>
                          <bdi>{point}</bdi>
                        </div>
                      ))}
                    </div>
                  )),
                },
              ]
            : []),
          ...(content.neighbours.length > 0
            ? [
                {
                  name: t('overlapsTitle'),
                  value: content.neighbours.map((other) => (
                    <div key={other.permitNumber}>
                      <DotLine>
                        {other.permitNumber}
                        {t(`type.${other.permitType}`)}
                        {t(`status.${other.status}`)}
                        {other.area}
                        {other.measures}
                      </DotLine>
                    </div>
                  )),
                },
              ]
            : []),
          ...(links.parent ? [{ name: t('links.parentLabel'), value: links.parent.permitNumber }] : []),
          ...(links.children.length > 0
            ? [
                {
                  name: t('links.children'),
                  value: links.children
                    .map((child) => joined(child.permitNumber, t(`type.${child.permitType}`)))
                    .join('، '),
                },
              ]
            : []),
          ...(links.mocs.length > 0 ? [{ name: t('links.moc'), value: links.mocs.join('، ') }] : []),
        ]}
      />
      {permit.warnings.length + conditions.length > 0 && (
        <DocumentSection title={t('warnings.title')}>
          {conditions.length > 0 && (
            <ul>
              {conditions.map(({ typed, saidBy, saidAt, beside }) => (
                <li key={`${saidAt} ${typed}`}>
                  <DotLine>
                    <b>{typed}</b>
                    {beside}
                    {saidBy}
                    {when(saidAt)}
                  </DotLine>
                </li>
              ))}
            </ul>
          )}
          {permit.warnings.map(({ places = [], count = 0, ...warning }) =>
            warning.code === 'KNOWN_PLACES' ? (
              <ul key={JSON.stringify(places)}>
                {places.map(({ area, since, isPrivate, ...known }) => (
                  <li key={JSON.stringify(known)}>
                    <DotLine>
                      {/* Everybody reads what hangs at the work. */}
                      {knownWords(i18n.language, isPrivate ? { kind: known.kind } : known)}
                      {area}
                      {when(since)}
                    </DotLine>
                  </li>
                ))}
                {count > places.length && <li>{t('register.more', { count: count - places.length })}</li>}
              </ul>
            ) : (
              <p key={JSON.stringify(warning)}>
                <DocumentState text={warningText({ ...warning, name: warning.typed })} tone="stop" />
              </p>
            ),
          )}
        </DocumentSection>
      )}
      <DocumentSection title={t('checksTitle')}>
        {CHECK_SECTIONS.map((section) => {
          // A check without a section counts as CONTROL, so it is still printed. A new section
          // must be added to CHECK_SECTIONS, or its checks stay off the paper.
          const checks = content.checks.filter((check) => (check.section ?? 'CONTROL') === section)
          // Without checks the section would be a bare heading, so it is left out.
          if (checks.length === 0) return null
          // The ids are places within this section and start again at 0 in the next one, so they
          // identify a check only inside its own list. The section goes to isDanger along with the
          // answer, so the same answer may be judged differently from one section to another.
          return (
            <div key={section}>
              <b>{t(`section.${section}`)}</b>
              <DocumentChecks
                checks={checks.map((check, place) => ({
                  id: String(place),
                  text: textIn(i18n.language, check.textEn, check.textAr),
                  answer: check.answer ? t(`answer.${check.answer}`) : '',
                  note: check.note ?? undefined,
                  isBad: isDanger(section, check.answer),
                }))}
              />
            </div>
          )
        })}
      </DocumentSection>
      {PERMIT_TYPE_FIELDS[permitType] && (
        <DocumentSection title={t('details.formData')}>
          <DocumentFacts
            facts={PERMIT_TYPE_FIELDS[permitType].map(({ key, kind }) => {
              // An empty string is treated like a missing answer. For buried lines that becomes a
              // question mark, because a blank could be read as no cable there, while an answer of
              // none is printed as it was given. Other fields stay blank.
              const value = details[key] || (BURIED_LINES.includes(key) ? '?' : '')
              // Only a select holds a code that needs its text looked up. What was typed is
              // printed as it is, and an empty value has no code to look up.
              const isOption = kind === 'select' && value !== ''
              // The length is that of the stored value, not of the translated option: 29
              // characters still count as short, 30 do not.
              return {
                name: codeText('permits', 'details', key),
                value: isOption ? codeText('permits', 'details.options', value) : value,
                isShort: value.length < 30,
              }
            })}
          />
          {doubts.map((text) => (
            <DocumentState key={text} text={text} tone="stop" />
          ))}
        </DocumentSection>
      )}
      <DocumentSection title={t('route.pdf.signatures')} isWhole>
        <DocumentSignatures
          signatures={roles.map((role) => signature(role, t(`signoff.${role}`), signoffs))}
        />
      </DocumentSection>
      {!signed && (
        <DocumentSection title={t('route.pdf.closureTitle')} isWhole>
          <DocumentFacts
            facts={[
              {
                name: t('route.pdf.closureReason'),
                value: joined(closure.reason && codeText('permits', 'closure', closure.reason), closure.note),
              },
              { name: t('route.pdf.closedAt'), value: when(closure.closedAt) },
            ]}
          />
          <DocumentSignatures
            signatures={[
              signature('EXECUTOR', t('route.pdf.closureRequester'), closure.signoffs),
              signature('HSE_SUPERVISOR', t('route.pdf.closureSafety'), closure.signoffs),
            ]}
          />
        </DocumentSection>
      )}
      {hash && (
        <p data-keep>
          <DocumentState
            text={t('route.pdf.verification', {
              code: hash.slice(0, 16),
              // Whoever signed it may have been the only one.
              intact: t(
                signed && !approved
                  ? 'route.pdf.notApproved'
                  : intact
                    ? 'route.pdf.intact'
                    : 'route.pdf.altered',
              ),
            })}
            tone={intact && approved ? 'ok' : 'stop'}
          />
        </p>
      )}
    </article>
  )
}
