/*
 * Builds the electrical form and passes all six answers to one GFCI check. The voltage and the
 * amperage start at 120 and 20.
 */
import { activityForm, check } from './forms/activityForm'
import { positive } from './forms/admitted'
import { number, yesOrNo } from './forms/fields'

export const NewElectricalTaskPage = activityForm({
  activity: 'ELECTRICAL',
  title: 'newElectricalTaskTitle',
  subtitle: 'newElectricalTaskSubtitle',
  fields: {
    voltage: number('voltageLabel', 'gfciScopeHelper', { start: '120' }),
    singlePhase: yesOrNo('singlePhaseLabel', true),
    amperage: number('amperageLabel', undefined, { start: '20' }),
    isPermanentWiring: yesOrNo('isPermanentWiringLabel', false),
    hasGfciProtection: yesOrNo('hasGfciProtectionLabel', false),
    hasAssuredGroundingProgram: yesOrNo('hasAssuredGroundingProgramLabel', false),
  },
  context: (receptacle) => receptacle,
  // Whatever is not voltage or amperage is gathered in circuit, so a new yes-or-no field goes to
  // the check without a change here, while a new number would need its own bound.
  checks: ({ voltage, amperage, ...circuit }) => [
    check({
      kind: 'gfciCompliance',
      needs: { voltage: positive(voltage), amperage: positive(amperage), ...circuit },
    }),
  ],
})
