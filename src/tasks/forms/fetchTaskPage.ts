import { fetchTexts } from '@/core/translations'

/** What the task's page shows, beside what the form has fetched already. */
const TEXTS = ['references', 'governance', 'projects']

/** Fetches the page that follows the form once work on the form has begun: on site the network may be gone by its end. */
export const fetchTaskPage = () =>
  Promise.all([import('../TaskDetailPage'), ...TEXTS.map(fetchTexts)]).catch(() => {})
