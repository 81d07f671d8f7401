/*
 * Builds the concrete and masonry form with its one check, of the access zone beside a wall. The
 * check needs the wall height, and takes the established distance as an extra.
 */
import { activityForm, check } from './forms/activityForm'
import { positive } from './forms/admitted'
import { number } from './forms/fields'

export const NewConcreteMasonryTaskPage = activityForm({
  activity: 'CONCRETE_MASONRY',
  title: 'newConcreteMasonryTaskTitle',
  subtitle: 'newConcreteMasonryTaskSubtitle',
  fields: {
    wallHeightM: number('wallHeightLabel', 'wallHeightHelper'),
    establishedZoneDistanceM: number('establishedZoneLabel', 'establishedZoneHelper', {
      above: [20, 'inMetres'],
    }),
  },
  context: (wall) => wall,
  // The height goes through positive only here; the context takes both answers as given.
  checks: ({ wallHeightM, establishedZoneDistanceM }) => [
    check({
      kind: 'masonryAccessZone',
      needs: { wallHeightM: positive(wallHeightM) },
      alsoTakes: [{ establishedZoneDistanceM }],
    }),
  ],
})
