/*
 * Lays out the half-yearly statistics pack: a header with the due date, a list of totals, a count
 * per class of injury, and tables of serious accidents and occupational illnesses. The counts of
 * accidents and illnesses are the lengths of the lists in the pack, so they agree with the tables
 * below them; the other totals are printed as the pack gives them. The clock matters in one more
 * place than the header: whether a missing notice is already late.
 */
import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import { inHours } from '@/core/localMoment'
import { DocumentFacts } from '@/documents/DocumentFacts'
import { DocumentHeader } from '@/documents/DocumentHeader'
import { DocumentRegister } from '@/documents/DocumentRegister'
import { DocumentSection } from '@/documents/DocumentSection'
import type { StatisticsPack } from '../indicatorRecords'
import { day, madeAt, moment, number } from './paperHead'

/** What an employer needs to fill in the authority's half-yearly form. */
export function StatisticsPaper({ pack }: { pack: StatisticsPack }) {
  const { t } = useTranslation('hsePages')
  // Both lists are used twice, for a total among the facts and for a table. An empty list still
  // gives the total 0, but its table is left out with its heading.
  const { seriousAccidents, occupationalIllness } = pack
  // The last cell of a serious accident has three outcomes. Without a notice and less than 24
  // hours after the accident it is a dash, since the time has not run out; otherwise
  // `notifiedWithin24h` decides between yes and no. An accident of 20 hours ago without a notice
  // shows the dash, one of 30 hours ago with the flag false shows no. Testing the flag alone would
  // call the first one late. The line on chronic cases is a fixed text, not a figure from the
  // pack.
  return (
    <article>
      <DocumentHeader
        notes={madeAt()}
        title={t('art260.packTitle', { half: pack.half, year: pack.year })}
        subject={`${day(pack.from)} - ${day(pack.to)}`}
        organization={pack.organizationName}
        state={{ tone: 'attention', text: t('art260.dueBy', { date: day(pack.dueBy) }) }}
      />
      <p>{t('art260.basis')}</p>
      <DocumentFacts
        facts={[
          { name: t('kpi.manHours'), value: number(pack.manHours) },
          { name: t('art260.maxHeadcount'), value: number(pack.maxDailyHeadcount) },
          { name: t('art260.seriousCount'), value: number(seriousAccidents.length) },
          { name: t('art260.injuredPersons'), value: number(pack.injuredPersons) },
          { name: t('kpi.lostDays'), value: number(pack.lostDays) },
          { name: t('art260.illnessCount'), value: number(occupationalIllness.length) },
          { name: t('art260.chronic'), value: t('art260.chronicNotHeld') },
        ]}
      />
      <DocumentRegister
        columns={[t('incidents.classificationLabel'), t('report.count')]}
        rows={Object.entries(pack.injuries).map(([code, count]) => ({
          id: code,
          cells: [codeText('hse', 'class', code), number(count)],
        }))}
      />
      {seriousAccidents.length > 0 && (
        <DocumentSection title={t('art260.seriousCount')}>
          <DocumentRegister
            columns={[
              t('report.when'),
              t('incidents.classificationLabel'),
              t('incidents.description'),
              t('art260.notifiedCol'),
              t('art260.within24'),
            ]}
            rows={seriousAccidents.map((accident, place) => ({
              id: String(place),
              cells: [
                moment(accident.occurredAt),
                codeText('hse', 'class', accident.classification),
                accident.description,
                accident.authorityNotifiedAt
                  ? `${moment(accident.authorityNotifiedAt)} ${accident.authorityReference ?? ''}`
                  : '—',
                !accident.authorityNotifiedAt && inHours(-24) < new Date(accident.occurredAt)
                  ? '—'
                  : t(accident.notifiedWithin24h ? 'art260.yes' : 'art260.no'),
              ],
            }))}
          />
        </DocumentSection>
      )}
      {occupationalIllness.length > 0 && (
        <DocumentSection title={t('art260.illnessCount')}>
          <DocumentRegister
            columns={[t('report.when'), t('incidents.description'), t('art260.notifiedCol')]}
            rows={occupationalIllness.map(({ occurredAt, description, authorityNotifiedAt }, place) => ({
              id: String(place),
              cells: [moment(occurredAt), description, moment(authorityNotifiedAt)],
            }))}
          />
        </DocumentSection>
      )}
      <small>{t('art260.disclaimer')}</small>
    </article>
  )
}
