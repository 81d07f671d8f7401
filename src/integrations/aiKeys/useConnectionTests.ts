/*
 * Runs the connection test of a stored configuration and turns its answer into a line of text for
 * the settings. `start` hands the call to `useAction`, whose busy value comes back as `tested`.
 * The answer goes through `describe` or `describeFailure`, and the text lands in `results`, which
 * holds at most one entry for each provider.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAction } from '@/core/useAction'
import { aiProviderService, type ConnectionTestReport } from '../aiProviderService'

interface TestResult {
  provider: string
  isWorking: boolean
  text: string
}

/** Tries connections one at a time, and keeps the last result of each provider. */
export function useConnectionTests() {
  const { t, i18n } = useTranslation('settings', { keyPrefix: 'aiProvider.keys' })
  const { t: explain } = useTranslation('methodStatements', { keyPrefix: 'raSection.aiErrorKind' })
  const { run, busy: tested } = useAction()
  const [results, setResults] = useState<TestResult[]>([])

  const describe = ({ latencyMs, finishReason, ...report }: ConnectionTestReport) =>
    t('working', { ...report, ms: latencyMs, finish: finishReason ?? '-' })

  /** What the kind of failure means, before the provider's own words. */
  function describeFailure(message: string, code = '') {
    // A code of AI_AUTH looks up aiErrorKind.AUTH. The namespace and prefix are spelled out
    // because `i18n.exists` knows nothing of the hook's keyPrefix.
    const key = `methodStatements:raSection.aiErrorKind.${code.replace(/^AI_/, '')}`
    // False for a code without the AI_ prefix or without a translation; the filter below then
    // drops it, and only the message is left.
    const explanation = code.startsWith('AI_') && i18n.exists(key) && explain(code.slice(3) as 'AUTH')
    return [explanation, message || t('testError')].filter(Boolean).join(' - ')
  }

  const start = (id: string, provider: string) =>
    run(id, async () => {
      const result = await aiProviderService.testConnection(provider, id)
      const { success, data, message } = result
      const text =
        success && data ? describe(data) : describeFailure(message ?? '', success ? '' : result.code)
      // A success without data counts as not working, and its text comes from `describeFailure`
      // with an empty code.
      const latest = { provider, isWorking: success && data !== null, text }
      // Replaces an entry where it stands, so the order stays that of the first tests. Two
      // configurations of one provider share an entry, and the later test wins.
      setResults((before) =>
        before.some((one) => one.provider === provider)
          ? before.map((one) => (one.provider === provider ? latest : one))
          : [...before, latest],
      )
      return result
    })

  return { start, tested, results }
}
