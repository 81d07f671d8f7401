/*
 * Keeps on the device which navigation sections are folded: the first render reads the stored map,
 * and a toggle writes the whole map back.
 */
import { useState } from 'react'
import { keepOnDevice, readFromDevice } from '@/core/deviceStorage'
import type { NavSection } from '../navigation'

const FOLDED_KEY = 'norva_site_safety_nav_folded'

type FoldedSections = Partial<Record<NavSection, boolean>>

function readFolded(): FoldedSections {
  try {
    // Spreading turns a stored `null` into an empty map; text that is not JSON ends in the catch.
    return { ...JSON.parse(readFromDevice(FOLDED_KEY) ?? '{}') }
  } catch {
    return {}
  }
}

export function useFoldedSections() {
  const [folded, setFolded] = useState(readFolded)
  const toggleFolded = (section: NavSection) => {
    const next = { ...folded, [section]: !folded[section] }
    setFolded(next)
    keepOnDevice(FOLDED_KEY, JSON.stringify(next))
  }
  return { folded, toggleFolded }
}
