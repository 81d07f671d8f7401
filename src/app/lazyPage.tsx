import { useEffect, useState, type ComponentType } from 'react'
import { askAhead, forgetAnswers, type Questions } from '@/core/askAhead'
import { fetchNow } from '@/core/fetching'
import { fetchTexts, type Texts } from '@/core/translations'

export interface PageSource<Properties extends object = object> {
  /** Fetches its file, which exports the page and nothing else. */
  load: () => Promise<Record<string, ComponentType<Properties>>>
  /** The files of texts that it shows at first. */
  texts?: Texts[]
  /** What it asks the backend for when it opens. */
  asks?: Questions
}

/**
 * Fetches a page when it is first shown, with its texts and its records beside its code. React's own `lazy` would hold
 * every first visit back for 300 ms, so that a waiting sign does not flicker. There is none.
 */
export function lazyPage<Properties extends object>({ load, texts = [], asks }: PageSource<Properties>) {
  type Page = ComponentType<Properties>
  let fetched: Page | undefined

  const fetchPage = () =>
    fetchNow(async () => {
      const [code] = await Promise.all([load(), fetchTexts(...texts)])
      return (fetched = Object.values(code)[0])
    })

  function LazyPage(properties: Properties) {
    const [{ Page, failure }, setState] = useState<{ Page?: Page; failure?: Error }>({ Page: fetched })
    useEffect(() => {
      if (Page) {
        // It has asked by now: what is shown inside comes first.
        if (asks) forgetAnswers()
        return
      }
      if (asks) askAhead(asks)
      fetchPage().then(
        (arrived) => setState({ Page: arrived }),
        (reason: Error) => setState({ failure: reason }),
      )
    }, [Page])
    useEffect(() => (asks ? forgetAnswers : undefined), [])
    if (failure) throw failure
    return Page ? <Page {...properties} /> : null
  }

  /** For somebody who is about to see it. A failure shows when they do. */
  const fetchAhead = () => void fetchPage().catch(() => {})
  return Object.assign(LazyPage, { fetchAhead, asks })
}
