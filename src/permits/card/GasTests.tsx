/*
 * Shows the gas tests of a permit with the limits of the latest one, and a form to record another
 * while the permit is not over. The first entry of gasTests is taken as the latest: it gives the
 * limits, the verdict in the summary and the place for warnings about gases still to measure. What
 * is typed lives in useFields until it is sent through the page's act, after which the readings
 * are emptied and the fold is opened.
 */
import { useTranslation } from 'react-i18next'
import { apart } from '@/core/apart'
import { now } from '@/core/clock'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Emphasis } from '@/ui/Emphasis'
import { Fold } from '@/ui/Fold'
import { FormGrid } from '@/ui/FormGrid'
import { ShortFields } from '@/ui/ShortFields'
import { Line, Lines } from '@/ui/Lines'
import { Note } from '@/ui/Note'
import { openFold } from '@/ui/openFold'
import { NumberField } from '@/ui/NumberField'
import { TextField } from '@/ui/TextField'
import { useFields } from '@/ui/useFields'
import { isOver } from '../permitRecords'
import { permitRepository } from '../permitRepository'
import { GasReadings, GasVerdict, GasVerdictNow } from './GasTest'
import type { PermitPart } from './PermitCard'
import { warningText } from '../warningText'

/**
 * Used both to start the form and to empty it after a test. The tester and the instrument are left
 * out, so they stay filled in for the next one; typedAt is in, so an old time does not cling to
 * new readings.
 */
const NO_READINGS = { oxygenPercent: '', lelPercent: '', h2sPpm: '', coPpm: '', typedAt: '' }
const READINGS = [
  ['oxygenPercent', 'O₂ %'],
  ['lelPercent', 'LEL %'],
  ['h2sPpm', 'H₂S ppm'],
  ['coPpm', 'CO ppm'],
] as const

export function GasTests({ permit, page }: PermitPart) {
  const { t } = useTranslation('permits')
  const { id, gasTests, status, permitType } = permit
  const { values, change, field } = useFields(
    { testedByName: '', instrument: '', ...NO_READINGS },
    `gas-${id}-`,
  )
  // Each change to one of the four readings renews typedAt, and the last one counts: oxygen typed
  // at 06:00 and LEL at 06:03 are sent with 06:03. Tester and instrument use the plain field and
  // leave it alone.
  const reading = (name: (typeof READINGS)[number][0]) => ({
    ...field(name),
    // Has to follow the spread, or the onChange of the field would win and typedAt would stay
    // empty.
    onChange: ({ target }: { target: { value: string } }) =>
      change({ [name]: target.value, typedAt: new Date(now()).toISOString() }),
  })
  // Only words the title. Whether the fold starts open depends on a blocker whose code begins with
  // GAS_TEST.
  const isRequired = permitType === 'CONFINED_SPACE'
  // Relies on the newest test standing first. Undefined when nothing was tested yet.
  const [latest] = gasTests
  // The empty object lets this work without a test or without limits; the note on limits is then
  // left out.
  const { oxygenMin, oxygenMax, lel } = latest?.limits ?? {}
  const mayTest = page.canWrite && !isOver(status)
  // These warnings belong to the permit but are drawn under the latest test, so before the first
  // test they are not shown here.
  const missing = permit.warnings
    .filter(({ code }) => code === 'GAS_TO_MEASURE')
    .map((warning) => (
      <Emphasis key={warning.name} tone="danger">
        {warningText(warning)}{' '}
      </Emphasis>
    ))
  // For permit p1 the key is gas-p1. The button compares page.busy with the same key to show that
  // it is loading, so the two must stay alike.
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
      summary={latest && <GasVerdictNow permit={permit} />}
    >
      <Lines>
        {gasTests.map((test) => (
          <Line key={test.id} end={<GasVerdict test={test} />}>
            <GasReadings test={test} page={page} />
            {test === latest && missing.length > 0 && <div>{missing}</div>}
          </Line>
        ))}
      </Lines>
      {oxygenMin && (
        <Note>
          {t(permitType === 'HOT_WORK' ? 'gas.limitsOfFlame' : 'gas.limits', {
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
              <NumberField key={name} {...reading(name)} label={label} />
            ))}
          </ShortFields>
          <FormGrid columns={2}>
            <TextField {...field('testedByName')} label={t('gas.by')} required />
            <TextField {...field('instrument')} label={t('gas.instrument')} />
          </FormGrid>
          <ButtonRow>
            <Button
              sends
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
      <Note>{t('gas.poisons')}</Note>
    </Fold>
  )
}
