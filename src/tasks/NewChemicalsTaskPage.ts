/*
 * Builds the chemicals form, in which ticking one box brings up two hazard class choices, and
 * their answers feed a single compatibility check. Both choices offer the classes from the
 * calculator's own list.
 */
import { STORAGE_HAZARD_CLASSES, type StorageHazardClass } from './calculators/chemicalStorage'
import { activityForm, check } from './forms/activityForm'
import { box, choice, shownWhile, type FormText } from './forms/fields'

/**
 * Gives each class its text key, so FLAMMABLES maps to hazardClass.FLAMMABLES, and a class added
 * to the list needs a text under such a key. Object.fromEntries only knows string keys, hence the
 * cast.
 */
const HAZARD_CLASSES = Object.fromEntries(
  STORAGE_HAZARD_CLASSES.map((hazardClass) => [hazardClass, `hazardClass.${hazardClass}`]),
) as Record<StorageHazardClass, FormText>

export const NewChemicalsTaskPage = activityForm({
  activity: 'CHEMICALS',
  title: 'newChemicalsTaskTitle',
  subtitle: 'newChemicalsTaskSubtitle',
  fields: {
    checksStorage: box('checkStorageCompatibilityLabel', 'storageCompatibilityHelper'),
    storageHazardClassA: shownWhile(
      'checksStorage',
      true,
      choice('hazardClassALabel', HAZARD_CLASSES, 'FLAMMABLES'),
    ),
    storageHazardClassB: shownWhile(
      'checksStorage',
      true,
      choice('hazardClassBLabel', HAZARD_CLASSES, 'OXIDIZERS'),
    ),
  },
  // The box itself is left out here and in the checks: only the two classes are passed on.
  context: ({ storageHazardClassA, storageHazardClassB }) => ({ storageHazardClassA, storageHazardClassB }),
  checks: ({ storageHazardClassA, storageHazardClassB }) => [
    check({
      kind: 'storageCompatibility',
      needs: { storageHazardClassA, storageHazardClassB },
    }),
  ],
})
