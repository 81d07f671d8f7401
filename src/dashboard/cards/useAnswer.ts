import { useEffect, useState } from 'react'
import type { ServiceResult } from '@/core/serviceResult'

/**
 * What the backend answers to a question about `subject`, asked anew whenever that changes. The answer before stays
 * until then; one that comes too late for its subject is dropped, and a failure leaves null.
 */
export function useAnswer<Subject, Answer>(
  ask: (subject: Subject) => Promise<ServiceResult<Answer | null>>,
  subject: Subject,
): Answer | null | undefined {
  const [answer, setAnswer] = useState<Answer | null>()
  useEffect(() => {
    let isCurrent = true
    void ask(subject).then(({ data }) => {
      if (isCurrent) setAnswer(data)
    })
    return () => {
      isCurrent = false
    }
  }, [ask, subject])
  return answer
}
