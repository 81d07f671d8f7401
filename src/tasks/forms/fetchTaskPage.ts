import { fetchTexts } from '@/core/translations'

/** Fetches the page that follows the form once work on the form has begun: on site the network may be gone by its end. */
export const fetchTaskPage = () =>
  Promise.all([
    import('../TaskDetailPage'),
    import('../detail/TaskRecord'),
    // What they show beside what the form has fetched already.
    fetchTexts('references', 'governance', 'projects'),
  ]).catch(() => {})
