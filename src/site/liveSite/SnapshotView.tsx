/*
 * Turns a site snapshot into headed lists, and closes with three bare counts in a note. Each list
 * of the snapshot is first mapped to ready-made elements in one object, and a single loop then
 * gives them a heading, a tone and a limit. Lists that are absent or empty leave no trace, so a
 * snapshot with only some of its fields still renders. Texts typed by people go through the
 * translating components, while codes are looked up in the language files.
 */
import i18next from 'i18next'
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { codeText } from '@/core/codeText'
import { formatMoment } from '@/core/formatMoment'
import { reasonText } from '@/core/reasonText'
import { TranslatedParts } from '@/core/TranslatedParts'
import { TranslatedText } from '@/core/TranslatedText'
import { DotLine } from '@/ui/DotLine'
import { Emphasis } from '@/ui/Emphasis'
import { Line, Lines } from '@/ui/Lines'
import { Note } from '@/ui/Note'
import { knownWords } from '@/permits/knownWords'
import type { SiteSnapshot } from './liveSiteService'

/**
 * Entries shown per list. The heading still counts all of them, so a reader can tell that some
 * were cut off.
 */
const SHOWN = 12

/** What must not be overlooked by whoever takes over. */
const ALARMING = ['controlFailures', 'emergenciesOpen', 'knownPlaces', 'openHazards', 'permitsSuspended']

/** What begins with a code runs as the page does: the code alone would turn an Arabic line around. */
const fromItsStart = () => (i18next.dir() === 'rtl' ? '\u200f' : '')

/**
 * Serves working and suspended permits alike, since both have id, number and area. Without an area
 * the brackets go too, not just the text in them.
 */
const permitLink = ({ id, number, area }: SiteSnapshot['permitsWorking'][number]) => (
  <>
    {fromItsStart()}
    <Link to={`/permits?focus=${id}`}>{number}</Link>
    {area && (
      <>
        {' '}
        (<TranslatedText text={area} />)
      </>
    )}
  </>
)

/**
 * The code, or a number in its place, stays outside TranslatedText, so only the words after the
 * colon are given to translation.
 */
const said = (code: string, text: string) => (
  <>
    {fromItsStart()}
    {code}: <TranslatedText text={text} />
  </>
)

/** What goes on and what is wrong on a site, at one moment. */
export function SnapshotView({ snapshot }: { snapshot: SiteSnapshot | undefined }) {
  const { t, i18n } = useTranslation(['hseRegisters', 'permits', 'hse', 'criticalControls'])
  // This return must stay below the hook: React needs the same hooks on every render, also while
  // there is no snapshot yet.
  if (!snapshot) return null

  // They stand first, and take no crew's place.
  const watched = snapshot.permitsWorking?.filter(({ fireWatchUntil }) => fireWatchUntil).length ?? 0
  // The order of these keys is the order on the page; ALARMING changes only the tone of a heading.
  // Each key also picks its heading text under logbook.s, so a new list needs a text there. With
  // satisfies, a key that the snapshot lacks fails to compile, while the loop below still sees
  // just the keys written here. One permit may have left several things behind, which is why the
  // key of a known place joins the id with what was typed.
  const parts = {
    permitsWorking: snapshot.permitsWorking?.map((permit) => (
      <DotLine key={permit.id}>
        {permitLink(permit)}
        {permit.fireWatchUntil &&
          t('permits:details.fireWatchUntil', { time: formatMoment(permit.fireWatchUntil, i18n.language) })}
      </DotLine>
    )),
    permitsSuspended: snapshot.permitsSuspended?.map((permit) => (
      <DotLine key={permit.id}>
        {permitLink(permit)}
        {permit.status === 'EXPIRED' && t('permits:status.EXPIRED')}
        {permit.reason && <TranslatedParts text={reasonText(permit.reason)} />}
      </DotLine>
    )),
    isolations: snapshot.isolations?.map(({ title, status }, place) => (
      <TranslatedParts key={place} text={title}>
        {codeText('permits', 'iso.status', status)}
      </TranslatedParts>
    )),
    knownPlaces: snapshot.knownPlaces?.map(({ id, area, since, ...known }) => (
      <DotLine key={`${id} ${known.typed}`}>
        {area && <TranslatedText text={area} />}
        {formatMoment(since, i18n.language, 'short')}
        <Link to={`/permits?focus=${id}`}>
          <TranslatedParts text={knownWords(i18n.language, known)} />
        </Link>
      </DotLine>
    )),
    openHazards: snapshot.openHazards?.map(({ id, severity, description }) => (
      <Link key={id} to={`/observations?focus=${id}`}>
        {said(codeText('hseRegisters', 'severity', severity), description)}
      </Link>
    )),
    controlFailures: snapshot.controlFailures?.map(({ control, controlAr, result, permit: on }) => (
      <>
        {fromItsStart()}
        {i18n.language === 'ar' ? controlAr || control : control}{' '}
        {codeText('criticalControls', 'result', result)}
        {on && ` (${on})`}
      </>
    )),
    incidents24h: snapshot.incidents24h?.map(({ classification, description }) =>
      said(codeText('hse', 'class', classification), description),
    ),
    changesInProgress: snapshot.changesInProgress?.map(({ number, title }) => said(number, title)),
    emergenciesOpen: snapshot.emergenciesOpen?.map(({ description }, place) => (
      <TranslatedText key={place} text={description} />
    )),
  } satisfies Partial<Record<keyof SiteSnapshot, ReactNode[] | undefined>>

  return (
    <>
      <Lines>
        {(Object.keys(parts) as (keyof typeof parts)[]).map((part) => {
          // An older handover may lack a list altogether, which then counts as an empty one.
          const items = parts[part] ?? []
          if (items.length === 0) return null
          // Counted before the cut below: with 14 working permits, one of them under a fire watch,
          // the heading says 14 while 12 + 1 = 13 are listed.
          const heading = `${t(`logbook.s.${part}`)} (${items.length}):`
          return (
            <Line key={part}>
              {ALARMING.includes(part) ? (
                <Emphasis tone="danger">{heading}</Emphasis>
              ) : (
                <strong>{heading}</strong>
              )}{' '}
              <DotLine>{items.slice(0, part === 'permitsWorking' ? SHOWN + watched : SHOWN)}</DotLine>
            </Line>
          )
        })}
      </Lines>
      <Note>
        <DotLine>
          {(['overdueActions', 'pendingApprovals', 'stopWorkRequests'] as const).map(
            (count) => `${t(`logbook.s.${count}`)}: ${snapshot[count] ?? 0}`,
          )}
        </DotLine>
      </Note>
    </>
  )
}
