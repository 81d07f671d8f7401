/*
 * Takes a limit typed in by hand and sends it through useLimitProposal with the origin MANUAL. The
 * chosen key drives the rest of the form: the parameter found for it supplies the unit in the
 * value's label and the baseline shown below. A successful proposal clears what was typed, and a
 * failed one leaves it in place to be corrected.
 */
import { useTranslation } from 'react-i18next'
import { Card } from '@/ui/Card'
import { SelectField } from '@/ui/SelectField'
import { Textarea } from '@/ui/Textarea'
import { TextField } from '@/ui/TextField'
import { useFields } from '@/ui/useFields'
import styles from '../entries.module.css'
import { GOVERNED_PARAMETERS } from '@/limits/governedParameters'
import { limitName } from '@/limits/limitTexts'
import { ActionButton } from '../rules/ActionButton'
import { BaselineLine } from './BaselineLine'
import { useLimitProposal } from './useLimitProposal'

interface ManualLimitFormProps {
  referenceId: string
}

/** For limits that the text holds and nothing found. */
export function ManualLimitForm({ referenceId }: ManualLimitFormProps) {
  const { t, i18n } = useTranslation(['policies', 'limits'])
  // The button is disabled only for an empty value. "0" can be sent, while "-1" gets past the
  // button and is turned down in here.
  const propose = useLimitProposal(referenceId)
  // Used twice: to start the fields and, through onDone, to clear them. The chosen limit is not
  // part of it, so the reset names only the three typed fields.
  const empty = { limitValue: '', limitClause: '', limitQuote: '' }
  // Starts with the first parameter, so that a unit and a baseline can be shown before anything is
  // chosen.
  const { values, change, field } = useFields({ limit: GOVERNED_PARAMETERS[0]!.key as string, ...empty })
  // The options are built from this same list, so the chosen key is found in it and the assertion
  // holds.
  const parameter = GOVERNED_PARAMETERS.find(({ key }) => key === values.limit)!
  return (
    <Card title={t('document.manualTitle')}>
      <div className={styles.stack} data-align="end">
        <SelectField
          {...field('limit')}
          label={t('limits.parameter')}
          options={GOVERNED_PARAMETERS.map((option) => ({
            value: option.key,
            label: `${t(`activity.${option.activityKey}`)} - ${limitName(option, i18n.language)}`,
          }))}
        />
        <div className={styles.controls} data-align="end">
          <TextField
            {...field('limitValue')}
            type="number"
            label={t('document.valueIn', { unit: t(`limits:unit.${parameter.unit}`) })}
          />
          <TextField {...field('limitClause')} label={t('document.clauseRef')} />
        </div>
        <BaselineLine parameter={parameter} />
        <Textarea {...field('limitQuote')} rows={2} label={t('document.quote')} />
        <ActionButton
          sends
          action="propose limit"
          operation={() =>
            propose(values.limitValue, {
              parameterKey: parameter.key,
              clauseRef: values.limitClause,
              quote: values.limitQuote,
              origin: 'MANUAL',
            })
          }
          onDone={() => change(empty)}
          disabled={!values.limitValue}
        >
          {t('document.propose')}
        </ActionButton>
      </div>
    </Card>
  )
}
