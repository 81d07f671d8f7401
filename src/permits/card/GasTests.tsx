import { useTranslation } from 'react-i18next'
import { apart } from '@/core/apart'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { DotLine } from '@/ui/DotLine'
import { Emphasis } from '@/ui/Emphasis'
import { Fold } from '@/ui/Fold'
import { FormGrid } from '@/ui/FormGrid'
import { ShortFields } from '@/ui/ShortFields'
import { Line, Lines } from '@/ui/Lines'
import { Note } from '@/ui/Note'
import { openFold } from '@/ui/openFold'
import { NumberField } from '@/ui/NumberField'
import { StatusBadge } from '@/ui/StatusBadge'
import { TextField } from '@/ui/TextField'
import { useFields } from '@/ui/useFields'
import { isLive, type PermitGasTest } from '../permitRecords'
import { permitRepository } from '../permitRepository'
import type { PermitPart } from './PermitCard'

const NO_READINGS = { oxygenPercent: '', lelPercent: '', h2sPpm: '', coPpm: '' }
const READINGS = [
  ['oxygenPercent', 'O₂ %'],
  ['lelPercent', 'LEL %'],
  ['h2sPpm', 'H₂S ppm'],
  ['coPpm', 'CO ppm'],
] as const

const shown = (reading: number | null) => reading ?? '—'

/** A verdict says nothing of the poisons that were measured beside it. */
const hasUnjudged = ({ h2sPpm, coPpm }: PermitGasTest) => (h2sPpm ?? 0) > 0 || (coPpm ?? 0) > 0

export function GasTests({ permit, page }: PermitPart) {
  const { t } = useTranslation('permits')
  const { id, gasTests, status, permitType } = permit
  const { values, change, field } = useFields(
    { testedByName: '', instrument: '', ...NO_READINGS },
    `gas-${id}-`,
  )
  const isRequired = permitType === 'CONFINED_SPACE'
  const [latest] = gasTests
  const { oxygenMin, oxygenMax, lel } = latest?.limits ?? {}
  const mayTest = page.canWrite && isLive(status) && status !== 'HANDED_BACK'
  const verdict = ({ result }: PermitGasTest) => (
    <StatusBadge status={result === 'RECORDED' ? 'NA' : result}>{t(`gas.result.${result}`)}</StatusBadge>
  )
  const handleRecord = () =>
    page.act(
      `gas-${id}`,
      () => permitRepository.gasTest(id, values),
      () => {
        change(NO_READINGS)
        // Its verdict stands above the form, and on a phone above the screen.
        openFold(`gas-${id}`)
      },
    )
  return (
    <Fold
      id={`gas-${id}`}
      title={`${t('gas.title')} ${t(isRequired ? 'gas.required' : 'gas.optional')}`}
      startsOpen={mayTest && permit.blockers.some(({ code }) => code.startsWith('GAS_TEST'))}
      summary={
        latest && (
          <>
            {hasUnjudged(latest) && <Emphasis tone="warning">{t('gas.unjudged')}</Emphasis>} {verdict(latest)}
          </>
        )
      }
    >
      <Lines>
        {gasTests.map((test) => (
          <Line key={test.id} end={verdict(test)}>
            <DotLine>
              {page.when(test.testedAt)}
              <bdi>{test.testedByName}</bdi>
              <bdi>{`O₂ ${shown(test.oxygenPercent)}%`}</bdi>
              <bdi>{`LEL ${shown(test.lelPercent)}%`}</bdi>
              <bdi>{`H₂S ${shown(test.h2sPpm)} ppm`}</bdi>
              <bdi>{`CO ${shown(test.coPpm)} ppm`}</bdi>
              {hasUnjudged(test) && <Emphasis tone="warning">{t('gas.unjudged')}</Emphasis>}
            </DotLine>
          </Line>
        ))}
      </Lines>
      {oxygenMin && (
        <Note>
          {t('gas.limits', {
            o2min: oxygenMin.value,
            o2max: oxygenMax?.value,
            lel: lel?.value,
            source: apart(lel?.source ?? ''),
          })}
        </Note>
      )}
      {mayTest && (
        <>
          <ShortFields>
            {READINGS.map(([name, label]) => (
              <NumberField key={name} {...field(name)} label={label} />
            ))}
          </ShortFields>
          <FormGrid columns={2}>
            <TextField {...field('testedByName')} label={t('gas.by')} required />
            <TextField {...field('instrument')} label={t('gas.instrument')} />
          </FormGrid>
          <ButtonRow>
            <Button
              disabled={values.testedByName.trim() === ''}
              loading={page.busy === `gas-${id}`}
              onClick={handleRecord}
            >
              {t('gas.save')}
            </Button>
          </ButtonRow>
        </>
      )}
      <Note>{t('gas.note')}</Note>
    </Fold>
  )
}
