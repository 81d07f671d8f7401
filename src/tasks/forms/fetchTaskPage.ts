import { fetchTexts } from '@/core/translations'

/** What the task's page shows, beside what the form has fetched already. */
const TEXTS = ['references', 'governance', 'projects']

/** Fetches the page that follows the form while there is a network: on site it may be gone by then. */
export const fetchTaskPage = () =>
  Promise.all([import('../TaskDetailPage'), ...TEXTS.map(fetchTexts)]).catch(() => {})
