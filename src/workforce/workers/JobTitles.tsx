import type { Worker } from '../workerRecords'

export const JOB_TITLES = 'job-titles'

/** Offers the job titles in use: a requirement finds its workers by their words. */
export function JobTitles({ workers }: { workers: Worker[] }) {
  const titles = new Set(workers.map(({ jobTitle }) => jobTitle).filter(Boolean))
  return (
    <datalist id={JOB_TITLES}>
      {[...titles].map((title) => (
        <option key={title}>{title}</option>
      ))}
    </datalist>
  )
}
