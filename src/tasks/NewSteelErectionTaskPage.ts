/*
 * Builds the steel erection form and its two checks, one of the worker's fall protection and one
 * of the bolts in a connection. workerIn and connectionIn divide the answers between them, and the
 * context joins the same two groups, so each bound is written once.
 */
import { activityForm, type Answers, check, wholeOf } from './forms/activityForm'
import { notNegative } from './forms/admitted'
import { box, choice, count, number } from './forms/fields'

const fields = {
  heightM: number('seHeightLabel', 'seHeightHelper'),
  isConnector: box('seIsConnectorLabel'),
  memberType: choice(
    'seMemberTypeLabel',
    { SOLID_WEB: 'seMemberTypeSolidWeb', DIAGONAL_BRACING: 'seMemberTypeDiagonalBracing' },
    'SOLID_WEB',
  ),
  boltsInstalled: count('seBoltsInstalledLabel'),
  isCantilevered: box('seIsCantileveredLabel'),
}

type Steelwork = Answers<typeof fields>

const workerIn = ({ heightM, isConnector }: Steelwork) => ({ heightM: notNegative(heightM), isConnector })

/**
 * No bolts yet is a real answer, so 0 goes through to be judged.
 */
const connectionIn = ({ memberType, boltsInstalled, isCantilevered }: Steelwork) => ({
  memberType,
  boltsInstalled: notNegative(boltsInstalled),
  isCantilevered,
})

export const NewSteelErectionTaskPage = activityForm({
  activity: 'STEEL_ERECTION',
  title: 'newSteelErectionTaskTitle',
  subtitle: 'newSteelErectionTaskSubtitle',
  fields,
  context: (steelwork) => wholeOf([workerIn(steelwork), connectionIn(steelwork)]),
  // Each check gets only its own group, so a blank bolt count does not hold back the check of the
  // height.
  checks: (steelwork) => [
    check({
      kind: 'steelErectionFallProtection',
      needs: workerIn(steelwork),
      isGoverned: true,
    }),
    check({
      kind: 'steelErectionBoltCheck',
      needs: connectionIn(steelwork),
    }),
  ],
})
