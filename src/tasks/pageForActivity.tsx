/*
 * Builds the page component for one activity: its form with the readers' notice inside. Each call
 * makes a new component type, so a call during rendering would remount the form and lose what was
 * entered.
 */
import { ReadersNotice } from '@/core/ReadersNotice'
import type { SafetyActivityKey } from '@/work/activities'
import { ACTIVITY_FORMS } from './forms/activityForms'
import { ActivityFormPage } from './forms/ActivityFormPage'

/** The page on which tasks of one activity begin. */
export const pageForActivity = (activity: SafetyActivityKey) =>
  function NewTaskPage() {
    return (
      <ActivityFormPage form={ACTIVITY_FORMS[activity]}>
        <ReadersNotice />
      </ActivityFormPage>
    )
  }
