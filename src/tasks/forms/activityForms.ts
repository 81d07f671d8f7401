/*
 * Gathers the form of every listed activity and turns the list into a lookup by activity. Each
 * form names its own activity, so the table has no second list of keys to keep in step. The
 * imports are static, which means that loading this module loads all the forms in the list.
 */
import type { SafetyActivityKey } from '@/work/activities'
import { NewChemicalsTaskPage } from '../NewChemicalsTaskPage'
import { NewConcreteMasonryTaskPage } from '../NewConcreteMasonryTaskPage'
import { NewConfinedSpacesTaskPage } from '../NewConfinedSpacesTaskPage'
import { NewDemolitionTaskPage } from '../NewDemolitionTaskPage'
import { NewElectricalTaskPage } from '../NewElectricalTaskPage'
import { NewFlammableLiquidsTaskPage } from '../NewFlammableLiquidsTaskPage'
import { NewGasCylindersTaskPage } from '../NewGasCylindersTaskPage'
import { NewHandPowerToolsTaskPage } from '../NewHandPowerToolsTaskPage'
import { NewHotWorkTaskPage } from '../NewHotWorkTaskPage'
import { NewIsolationTaskPage } from '../NewIsolationTaskPage'
import { NewLaddersStairwaysTaskPage } from '../NewLaddersStairwaysTaskPage'
import { NewLiftingTaskPage } from '../NewLiftingTaskPage'
import { NewManualHandlingTaskPage } from '../NewManualHandlingTaskPage'
import { NewNoiseTaskPage } from '../NewNoiseTaskPage'
import { NewPowerLinesUtilitiesTaskPage } from '../NewPowerLinesUtilitiesTaskPage'
import { NewScaffoldingTaskPage } from '../NewScaffoldingTaskPage'
import { NewSilicaDustTaskPage } from '../NewSilicaDustTaskPage'
import { NewSteelErectionTaskPage } from '../NewSteelErectionTaskPage'
import { NewTaskPage } from '../NewTaskPage'
import { NewVehiclesTaskPage } from '../NewVehiclesTaskPage'
import { NewWorkingAtHeightTaskPage } from '../NewWorkingAtHeightTaskPage'
import type { ActivityForm } from './activityForm'

/**
 * The order carries no meaning, because the list is only turned into a table keyed by
 * `form.activity`. A new activity needs its form added here: the cast below asserts that all keys
 * are present, so the compiler does not notice a missing one and its lookup would give undefined.
 * If two forms named the same activity, the later one would replace the earlier.
 */
const FORMS = [
  NewChemicalsTaskPage,
  NewConcreteMasonryTaskPage,
  NewConfinedSpacesTaskPage,
  NewDemolitionTaskPage,
  NewElectricalTaskPage,
  NewFlammableLiquidsTaskPage,
  NewGasCylindersTaskPage,
  NewHandPowerToolsTaskPage,
  NewHotWorkTaskPage,
  NewIsolationTaskPage,
  NewLaddersStairwaysTaskPage,
  NewLiftingTaskPage,
  NewManualHandlingTaskPage,
  NewNoiseTaskPage,
  NewPowerLinesUtilitiesTaskPage,
  NewScaffoldingTaskPage,
  NewSilicaDustTaskPage,
  NewSteelErectionTaskPage,
  NewTaskPage,
  NewVehiclesTaskPage,
  NewWorkingAtHeightTaskPage,
]

/** The form on which a task of each activity begins. */
export const ACTIVITY_FORMS = Object.fromEntries(FORMS.map((form) => [form.activity, form])) as Record<
  SafetyActivityKey,
  ActivityForm
>
