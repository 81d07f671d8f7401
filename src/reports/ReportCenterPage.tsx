/*
 * Loads all registers at once and narrows them in memory to the project, period and family that
 * were chosen. Changing a filter therefore needs no new request; a refresh or another interface
 * language reads everything again. The filtered tables go to the cards, together with a
 * description of the choice that ends up in the exported file.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { ErrorMessage } from '@/core/ErrorMessage'
import { ok } from '@/core/serviceResult'
import { useLoaded } from '@/core/useLoaded'
import { Button } from '@/ui/Button'
import { Card } from '@/ui/Card'
import { CardGrid } from '@/ui/CardGrid'
import { FormGrid } from '@/ui/FormGrid'
import { namesOf } from '@/ui/optionsOf'
import { PageLayout } from '@/ui/PageLayout'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import { useFields } from '@/ui/useFields'
import { filterRows } from './center/filterRows'
import { ReportCard } from './center/ReportCard'
import type { ReportId } from '@/organisation/reportTable'
import { loadAllReports } from './loadReports'
import { REPORT_DEFINITIONS, REPORT_FAMILIES } from './reportDefinitions'

/** Every register as a file, of the project and the period that were chosen. */
export function ReportCenterPage() {
  const { t, i18n } = useTranslation(['reports', 'common'])
  const { profile } = useAuth()
  // Some registers are read in the interface language.
  const reports = useLoaded(loadAllReports, [i18n.language])
  const [isRefreshing, setRefreshing] = useState(false)
  // An empty string means no restriction, in `filterRows` as well as in the family filter.
  const { values, field } = useFields({ project: '', from: '', to: '', family: '' })
  const projects = reports.value?.projects ?? []

  const refresh = async () => {
    setRefreshing(true)
    await reports.reload()
    setRefreshing(false)
  }

  // An open end is shown as an ellipsis: with only a first day of 2030-01-01 it reads `2030-01-01
  // → …`, and with neither day it is the text for all time.
  const period = () => {
    const { from, to } = values
    if (!from && !to) return t('allTime')
    const [first, last] = [from || '…', to || '…']
    // Beside a Latin name, only a mark has the days run as the arrow points.
    return i18n.dir() === 'rtl' ? `\u200f${first} ← ${last}` : `${first} → ${last}`
  }
  // The order matters: `ReportCard` inserts its own text at index 1, between the organisation and
  // the project, before it saves the file.
  const scope = [
    profile?.organizationName ?? '',
    values.project ? (projects.find(({ id }) => id === values.project)?.name ?? '') : t('allProjects'),
    period(),
  ]

  // Gives undefined while the tables are being read and for a report that has no loader, and a
  // failure just as it came. A success is copied with fewer rows, so the loaded table stays whole
  // for the next choice of filters.
  const chosen = (id: ReportId) => {
    const result = reports.value?.tables.get(id)
    return result?.success ? ok({ ...result.data, rows: filterRows(result.data.rows, values) }) : result
  }
  // An accident happened somewhere, also where whoever reported it chose no project.
  const elsewhere = reports.value?.tables.get('incidents')?.data?.rows.filter((row) => row.projectId === null)
  // The project is blanked because these rows have none: with `p` chosen, `null === 'p'` would
  // drop them all and the count would be 0. The period still applies. Without a chosen project
  // they are already among the rows, so nothing is missing.
  const count = values.project ? filterRows(elsewhere ?? [], { ...values, project: '' }).length : 0
  const notCounted = count > 0 ? t('notCounted', { count }) : ''
  // A family without any report is left out, so that no heading stands above an empty grid.
  const families = REPORT_FAMILIES.filter((family) => !values.family || values.family === family)
    .map((family) => ({ family, reports: REPORT_DEFINITIONS.filter((report) => report.family === family) }))
    .filter((section) => section.reports.length > 0)

  return (
    <PageLayout
      wide
      title={t('title')}
      subtitle={t('subtitle')}
      actions={
        <Button variant="ghost" loading={isRefreshing} onClick={refresh}>
          {t('refresh')}
        </Button>
      }
    >
      <ErrorMessage>{reports.failure}</ErrorMessage>
      <Card>
        <FormGrid columns={4}>
          <SelectField
            {...field('project')}
            label={t('filter.project')}
            options={[{ value: '', label: t('allProjects') }, ...namesOf(projects)]}
          />
          <TextField {...field('from')} type="date" label={t('filter.from')} />
          <TextField {...field('to')} type="date" label={t('filter.to')} />
          <SelectField
            {...field('family')}
            label={t('filter.family')}
            options={[
              { value: '', label: t('allFamilies') },
              ...REPORT_FAMILIES.map((family) => ({ value: family, label: t(`family.${family}`) })),
            ]}
          />
        </FormGrid>
      </Card>
      {families.map(({ family, reports: shown }) => (
        <section key={family}>
          <h2>{t(`family.${family}`)}</h2>
          <CardGrid>
            {shown.map((report) => (
              <ReportCard
                key={report.id}
                report={report}
                result={chosen(report.id)}
                notCounted={report.id === 'incidents' ? notCounted : ''}
                scope={scope}
              />
            ))}
          </CardGrid>
        </section>
      ))}
    </PageLayout>
  )
}
