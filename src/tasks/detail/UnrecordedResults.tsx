import { useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useLocation, useNavigate } from 'react-router'
import { FailureText } from '@/core/FailureText'
import type { UnrecordedResult } from '../forms/recordResults'
import styles from './detail.module.css'

/** Names, once, the results that the form could not record on the task it has just created. */
export function UnrecordedResults() {
  const { t } = useTranslation('tasks')
  const { state } = useLocation()
  const navigate = useNavigate()
  const [results] = useState<UnrecordedResult[]>(state?.unrecordedResults ?? [])

  useEffect(() => {
    // Coming back to this page is no news.
    if (results.length) void navigate('.', { replace: true, state: null })
  }, [results, navigate])

  if (!results.length) return null
  return (
    <div role="alert" className={styles.unrecorded}>
      {t('unrecordedResults')}
      <ul>
        {results.map(({ kind, message }) => (
          <li key={kind}>
            {t(`check.${kind}`)}: <FailureText>{message}</FailureText>
          </li>
        ))}
      </ul>
    </div>
  )
}
