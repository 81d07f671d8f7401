import { useCallback, useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { fetchDashboard, type DashboardData } from '../fetchDashboard'

const RELOAD_AFTER = 5 * 60_000

const NOTHING_YET = { data: null as DashboardData | null, loadedAt: 0, failure: '', loading: true }

/**
 * The figures, loaded again every five minutes, when the network is back, and in another language. What was shown stays when
 * that fails.
 */
export function useDashboard() {
  const { t } = useTranslation('dashboard')
  const [state, setState] = useState(NOTHING_YET)

  const load = useCallback(
    () =>
      fetchDashboard().then(({ data, message }) =>
        setState((shown) =>
          data
            ? { data, loadedAt: Date.now(), failure: '', loading: false }
            : { ...shown, failure: message || t('loadError'), loading: false },
        ),
      ),
    [t],
  )

  const reload = useCallback(() => {
    setState((shown) => ({ ...shown, loading: true }))
    return load()
  }, [load])

  useEffect(() => {
    void load()
    const timer = setInterval(reload, RELOAD_AFTER)
    window.addEventListener('online', reload)
    return () => {
      clearInterval(timer)
      window.removeEventListener('online', reload)
    }
  }, [load, reload])

  return { ...state, reload }
}
