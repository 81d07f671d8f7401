import { useEffect, useState } from 'react'
import { searchRecords, type SearchHit } from '../recordSearch'

const PAUSE_MS = 280
const SHORTEST_QUERY = 2
const HITS = 5

/** The records that a query finds, asked for when its writer pauses. Answers to earlier words are dropped. */
export function useRecordHits(query: string) {
  const [found, setFound] = useState<{ query: string; hits: SearchHit[] }>({ query: '', hits: [] })
  const isLongEnough = query.length >= SHORTEST_QUERY
  useEffect(() => {
    if (!isLongEnough) return undefined
    let isCurrent = true
    const timer = setTimeout(async () => {
      const { data } = await searchRecords(query, HITS)
      if (isCurrent) setFound({ query, hits: data ?? [] })
    }, PAUSE_MS)
    return () => {
      isCurrent = false
      clearTimeout(timer)
    }
  }, [query, isLongEnough])
  const isSearching = isLongEnough && found.query !== query
  // Until the next answer the last one stays, or the list would jump at every letter.
  return { hits: isLongEnough ? found.hits : [], isSearching }
}
