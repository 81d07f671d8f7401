/*
 * Prepares a half-year statistics pack for a chosen year and half, shows it as a paper and saves
 * that paper as a PDF. The two fields feed handlePrepare, whose answer lands in the pack state;
 * the preview and the PDF button appear once there is a pack. Both requests go through the action
 * handed in by the parent, and the names 'pack' and 'pack pdf' tell each button whether the
 * running one is its own.
 */
import { lazy, Suspense, useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { useAction } from '@/core/useAction'
import { PaperPreview } from '@/documents/PaperPreview'
import { downloadBlob } from '@/documents/downloadBlob'
import { whileMaking } from '@/documents/whileMaking'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Card } from '@/ui/Card'
import { FormGrid } from '@/ui/FormGrid'
import { LoadingState } from '@/ui/LoadingState'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import { hseRepository } from '../hseRepository'
import type { StatisticsPack } from '../indicatorRecords'
import styles from './indicators.module.css'

/**
 * React's lazy wants a module with a default export, so the named one is wrapped as such. The
 * paper's code is fetched when a pack is first shown, behind the Suspense below.
 */
const StatisticsPaper = lazy(async () => ({
  default: (await import('../documents/StatisticsPaper')).StatisticsPaper,
}))

interface StatisticsPackCardProps {
  today: string
  action: ReturnType<typeof useAction>
}

/** What the authority is told twice a year, of the whole company. */
export function StatisticsPackCard({ today, action }: StatisticsPackCardProps) {
  const { t } = useTranslation(['hsePages', 'common'])
  const [year, setYear] = useState(today.slice(0, 4))
  // Months are two digits, so comparing them as text keeps their order: '2030-06-30' gives '06'
  // and the first half, '2030-07-01' gives '07' and the second.
  const [half, setHalf] = useState(today.slice(5, 7) <= '06' ? '1' : '2')
  // Stays as it was when the fields change, until the next prepared pack replaces it.
  const [pack, setPack] = useState<StatisticsPack | null>(null)

  const handlePrepare = () =>
    action.run('pack', () => hseRepository.art260(Number(year), half === '1' ? 1 : 2), {
      failed: t('loadError'),
      done: setPack,
    })
  const handleSave = () =>
    action.run(
      'pack pdf',
      () =>
        whileMaking(async () => {
          const { makeStatisticsPaper } = await import('../documents/makeHsePapers')
          // The button is drawn only with a pack, hence the assertions. The name takes year and
          // half from the pack, not from the fields, which may have moved on: art260-2030-H1.pdf.
          downloadBlob(await makeStatisticsPaper(pack!), `art260-${pack!.year}-H${pack!.half}.pdf`)
        }),
      { failed: t('common:genericError') },
    )

  return (
    <Card title={t('art260.sectionTitle')} note={t('art260.basis')}>
      <div className={styles.card}>
        <FormGrid columns={4} alignItems="end">
          <TextField
            name="year"
            type="number"
            label={t('art260.year')}
            value={year}
            onChange={({ target }) => setYear(target.value)}
          />
          <SelectField
            name="half"
            label={t('art260.half')}
            value={half}
            options={[
              { value: '1', label: t('art260.h1') },
              { value: '2', label: t('art260.h2') },
            ]}
            onChange={({ target }) => setHalf(target.value)}
          />
          <ButtonRow>
            <Button sends loading={action.busy === 'pack'} onClick={handlePrepare}>
              {t('report.prepare')}
            </Button>
          </ButtonRow>
        </FormGrid>
        {pack && (
          <>
            <ButtonRow>
              <Button variant="ghost" loading={action.busy === 'pack pdf'} onClick={handleSave}>
                PDF
              </Button>
            </ButtonRow>
            <PaperPreview>
              <Suspense fallback={<LoadingState />}>
                <StatisticsPaper pack={pack} />
              </Suspense>
            </PaperPreview>
          </>
        )}
      </div>
    </Card>
  )
}
