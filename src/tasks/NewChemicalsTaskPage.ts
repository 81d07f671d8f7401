import {
  STORAGE_HAZARD_CLASSES,
  storageCompatibility,
  type StorageHazardClass,
} from './calculators/chemicalStorage'
import { check } from './forms/activityForm'
import { box, choice, shownWhile, type FormText } from './forms/fields'
import { newTaskPage } from './forms/newTaskPage'

const HAZARD_CLASSES = Object.fromEntries(
  STORAGE_HAZARD_CLASSES.map((hazardClass) => [hazardClass, `hazardClass.${hazardClass}`]),
) as Record<StorageHazardClass, FormText>

export const NewChemicalsTaskPage = newTaskPage({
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
  context: ({ storageHazardClassA, storageHazardClassB }) => ({ storageHazardClassA, storageHazardClassB }),
  checks: ({ storageHazardClassA, storageHazardClassB }) => [
    check({
      kind: 'storageCompatibility',
      needs: { storageHazardClassA, storageHazardClassB },
      calculate: storageCompatibility,
    }),
  ],
})
