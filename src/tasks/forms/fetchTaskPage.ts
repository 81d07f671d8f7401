import { fetchTexts } from '@/core/translations'

/** Fetches the page that follows the form once work on the form has begun: on site the network may be gone by its end. */
export const fetchTaskPage = () =>
  // What it shows beside what the form has fetched already.
  Promise.all([
    import('../TaskDetailPage'),
    import('../detail/RequirementsCard'),
    fetchTexts('taskResults', 'limits', 'references'),
  ]).catch(() => {})
