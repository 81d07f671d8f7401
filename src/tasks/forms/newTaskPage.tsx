import type { ActivityForm, Fields } from './activityForm'
import { ActivityFormPage } from './ActivityFormPage'

/** The page on which tasks of one activity begin. */
export const newTaskPage = <Asked extends Fields>(form: ActivityForm<Asked>) =>
  function NewTaskPage() {
    return <ActivityFormPage form={form} />
  }
