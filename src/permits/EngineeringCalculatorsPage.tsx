/*
 * Shows one calculator at a time, chosen by group and then by kind, and works out its result only
 * when the button is pressed. Inputs live in three separate states, for conversions, for masses
 * and for the fields of the other calculators, and calculate picks the one that belongs to the
 * current choice. All of them share a single result, which each change of choice or input sets
 * back to null. Doubts about a sling are derived from that result while rendering and stand above
 * it.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { ErrorMessage } from '@/core/ErrorMessage'
import { canWriteRecords } from '@/core/roles'
import { useAction } from '@/core/useAction'
import { LAW } from '@/limits/governedParameters'
import { useGoverningLimits } from '@/limits/useGoverningLimits'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Card } from '@/ui/Card'
import { Choice } from '@/ui/Choice'
import { Note } from '@/ui/Note'
import { Notice } from '@/ui/Notice'
import { PageLayout } from '@/ui/PageLayout'
import { CALCULATOR_GROUPS, type CalculatorGroup } from './engineering/calculator'
import { CalculatorForm } from './engineering/CalculatorForm'
import { CALCULATORS, type CalculatorKey } from './engineering/calculators'
import { ConversionForm, FIRST_CONVERSION } from './engineering/ConversionForm'
import styles from './engineering/engineering.module.css'
import { FIRST_MASSES, MassesForm, weigh } from './engineering/MassesForm'
import type { EngineeringResult } from './engineering/record'
import { doubtsAboutSling } from './engineering/doubtAbout'
import { ResultView } from './engineering/ResultView'
import { SaveCalculation } from './engineering/SaveCalculation'
import { convertUnit } from './engineering/units'
import { useCalculatorFields } from './engineering/useCalculatorFields'

const KEYS = Object.keys(CALCULATORS) as CalculatorKey[]
/**
 * Keeps the order in which CALCULATORS declares its keys, and handleGroup opens the first of them.
 */
const keysOf = (group: CalculatorGroup) => KEYS.filter((key) => CALCULATORS[key].group === group)

/** Weights, slings and cranes by fixed formulas. A result never stays beside inputs that have changed. */
export function EngineeringCalculatorsPage() {
  const { t } = useTranslation('engineering')
  const { profile } = useAuth()
  // Shared with SaveCalculation, so that a failed save is reported by the message at the top of
  // the page.
  const action = useAction()
  const [group, setGroup] = useState<CalculatorGroup>('CONVERT')
  // Holds a valid key even while conversions are shown, when nothing reads it.
  const [calculator, setCalculator] = useState<CalculatorKey>('pipe')
  const [conversion, setConversion] = useState(FIRST_CONVERSION)
  const [masses, setMasses] = useState(FIRST_MASSES)
  const [result, setResult] = useState<EngineeringResult | null>(null)
  // CalculatorForm gets these entries and no onChange of its own, so the clearing of the result is
  // handed over here instead of through changing.
  const entries = useCalculatorFields(calculator, () => setResult(null))
  // The angle from LAW applies while the governing values hold none.
  const { minSlingAngleDeg = LAW.minSlingAngleDeg } = useGoverningLimits('LIFTING').values
  const isConverting = group === 'CONVERT'
  // Computed on each render and not stored with the result, so a governing angle that arrives
  // after the calculation is still taken into account. A sling calculation without an inner result
  // raises no doubts.
  const doubts =
    result?.calculatorId === 'sling-tension' && result.result
      ? doubtsAboutSling(result.inputs, minSlingAngleDeg)
      : []

  /** A change of anything clears the result. */
  const changing =
    <Value,>(set: (value: Value) => void) =>
    (value: Value) => {
      // Both states are set within one event, so React renders the new input and the missing
      // result together.
      set(value)
      setResult(null)
    }

  function handleGroup(chosen: CalculatorGroup) {
    setGroup(chosen)
    // The old calculator may not belong to the new group, so the first of that group replaces it.
    // A group with no calculators keeps the old key, and CALCULATORS[calculator] stays defined.
    setCalculator(keysOf(chosen)[0] ?? calculator)
  }

  function calculate() {
    // Conversion has to be tested first, because calculator still names one from another group at
    // this point.
    if (isConverting) return convertUnit(Number(conversion.value), conversion.from, conversion.to)
    // Masses are a list and not named fields. The same condition decides below whether MassesForm
    // is shown, and the two must agree, or the result would come from inputs that the reader
    // cannot see.
    if (calculator === 'centre-of-gravity') return weigh(masses)
    return CALCULATORS[calculator].run(entries.raw, entries.readStatedValue)
  }

  return (
    <PageLayout wide title={t('title')} subtitle={t('subtitle')}>
      <ErrorMessage>{action.error}</ErrorMessage>
      <Note>{t('basis')}</Note>
      <Card>
        <Choice
          label={t('title')}
          value={group}
          options={CALCULATOR_GROUPS.map((value) => ({ value, label: t(`group.${value}`) }))}
          onChange={changing(handleGroup)}
        />
      </Card>
      <Card>
        <div className={styles.parts}>
          {isConverting ? (
            <ConversionForm conversion={conversion} onChange={changing(setConversion)} />
          ) : (
            <>
              <Choice
                size="sm"
                label={t(`group.${group}`)}
                value={calculator}
                options={keysOf(group).map((value) => ({ value, label: t(`calc.${value}`) }))}
                onChange={changing(setCalculator)}
              />
              {calculator === 'centre-of-gravity' ? (
                <MassesForm masses={masses} onChange={changing(setMasses)} />
              ) : (
                <CalculatorForm fields={CALCULATORS[calculator].fields} entries={entries} />
              )}
            </>
          )}
          <ButtonRow>
            <Button sends onClick={() => setResult(calculate())}>
              {t('calculate')}
            </Button>
          </ButtonRow>
        </div>
      </Card>
      {result && (
        <Card>
          <div className={styles.parts}>
            {doubts.length > 0 && <Notice tone="danger">{doubts.join(' ')}</Notice>}
            <ResultView result={result} />
            {!isConverting && canWriteRecords(profile?.roleKey) && (
              <SaveCalculation record={result} action={action} />
            )}
          </div>
        </Card>
      )}
    </PageLayout>
  )
}
