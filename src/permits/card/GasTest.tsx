import { useTranslation } from 'react-i18next'
import { entered } from '@/core/entered'
import { DotLine } from '@/ui/DotLine'
import { StatusBadge } from '@/ui/StatusBadge'
import type { Permit, PermitGasTest } from '../permitRecords'
import type { PermitPage } from '../usePermitPage'

const shown = (reading: number | null) => reading ?? '—'

export function GasVerdict({ test: { result } }: { test: PermitGasTest }) {
  const { t } = useTranslation('permits')
  return <StatusBadge status={result === 'RECORDED' ? 'NA' : result}>{t(`gas.result.${result}`)}</StatusBadge>
}

/** What the latest test says, for as long as it lets anybody in. */
export function GasVerdictNow({ permit: { gasTests, blockers } }: { permit: Permit }) {
  const { t } = useTranslation('permits')
  const isPast = blockers.some(({ code }) => code === 'GAS_TEST_REQUIRED')
  return isPast ? (
    <StatusBadge status="EXPIRED">{t('gas.testAgain')}</StatusBadge>
  ) : (
    <GasVerdict test={gasTests[0]!} />
  )
}

/** When air was tested, by whom, and all that was read. */
export const GasReadings = ({ test, page }: { test: PermitGasTest; page: PermitPage }) => (
  <DotLine>
    {page.when(test.testedAt)}
    {test.testedByName}
    {test.instrument}
    {test.madeUnder}
    <bdi>{`O₂ ${shown(test.oxygenPercent)}%`}</bdi>
    <bdi>{`LEL ${shown(test.lelPercent)}%`}</bdi>
    <bdi>{`H₂S ${shown(test.h2sPpm)} ppm`}</bdi>
    <bdi>{`CO ${shown(test.coPpm)} ppm`}</bdi>
    {entered({ by: test.recordedByName, at: test.recordedAt, on: test.testedAt, person: test.testedByName })}
  </DotLine>
)
