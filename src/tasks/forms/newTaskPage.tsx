import type { ActivityForm, Fields } from './activityForm'
import { ActivityFormPage } from './ActivityFormPage'

/** The page on which tasks of one activity begin, with the form that it shows. */
export const newTaskPage = <Asked extends Fields>(form: ActivityForm<Asked>) =>
  Object.assign(
    function NewTaskPage() {
      return <ActivityFormPage form={form} />
    },
    { form: form as ActivityForm },
  )
