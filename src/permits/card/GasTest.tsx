import { useTranslation } from 'react-i18next'
import { entered } from '@/core/entered'
import { DotLine } from '@/ui/DotLine'
import { StatusBadge } from '@/ui/StatusBadge'
import { isOver, type Permit, type PermitGasTest } from '../permitRecords'
import type { PermitPage } from '../usePermitPage'

const shown = (reading: number | null) => reading ?? '—'

export function GasVerdict({ test: { result } }: { test: PermitGasTest }) {
  const { t } = useTranslation('permits')
  return <StatusBadge status={result === 'RECORDED' ? 'NA' : result}>{t(`gas.result.${result}`)}</StatusBadge>
}

/** What the latest test says, for as long as it lets anybody in. What was good before the work was stopped says nothing since. */
export function GasVerdictNow({ permit: { gasTests, blockers, status, transitions } }: { permit: Permit }) {
  const { t } = useTranslation('permits')
  const { result, testedAt } = gasTests[0]!
  const isFromBeforeStop =
    result === 'PASS' &&
    !isOver(status) &&
    transitions.some(({ to, at }) => to === 'SUSPENDED' && Date.parse(at) > Date.parse(testedAt))
  return isFromBeforeStop || blockers.some(({ code }) => code === 'GAS_TEST_REQUIRED') ? (
    <StatusBadge status="EXPIRED">{t('gas.testAgain')}</StatusBadge>
  ) : (
    <GasVerdict test={gasTests[0]!} />
  )
}

/** Readings that are entered so long after their test say when: somebody may have been hurt meanwhile. */
const LATE_MS = 5 * 60_000

/** When air was tested, by whom, and all that was read. */
export function GasReadings({ test, page }: { test: PermitGasTest; page: PermitPage }) {
  const { t } = useTranslation('common')
  const { testedAt, testedByName, recordedAt, recordedByName } = test
  return (
    <DotLine>
      {page.when(testedAt)}
      {testedByName}
      {test.instrument}
      {test.madeUnder}
      <bdi>{`O₂ ${shown(test.oxygenPercent)}%`}</bdi>
      <bdi>{`LEL ${shown(test.lelPercent)}%`}</bdi>
      <bdi>{`H₂S ${shown(test.h2sPpm)} ppm`}</bdi>
      <bdi>{`CO ${shown(test.coPpm)} ppm`}</bdi>
      {Date.parse(recordedAt) - Date.parse(testedAt) < LATE_MS
        ? entered({ by: recordedByName, at: recordedAt, on: testedAt, person: testedByName })
        : t('entered', { date: page.when(recordedAt), name: recordedByName })}
    </DotLine>
  )
}
