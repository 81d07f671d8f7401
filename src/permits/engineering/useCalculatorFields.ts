import { useState } from 'react'
import type { CalculatorKey } from './calculators'
import type { RawFields } from './calculator'
import type { DataState, StatedValue } from './statedValues'

type States = Partial<Record<string, DataState>>

/** What is typed and chosen for each calculator, which stays while others are used. Any change calls `onChange`. */
export function useCalculatorFields(calculator: CalculatorKey, onChange: () => void) {
  const [texts, setTexts] = useState<Partial<Record<CalculatorKey, RawFields>>>({})
  const [states, setStates] = useState<Partial<Record<CalculatorKey, States>>>({})
  const raw = texts[calculator] ?? {}
  const stated = states[calculator] ?? {}

  function type(key: string, text: string) {
    setTexts((before) => ({ ...before, [calculator]: { ...before[calculator], [key]: text } }))
    onChange()
  }
  function state(key: string, chosen: DataState) {
    setStates((before) => ({ ...before, [calculator]: { ...before[calculator], [key]: chosen } }))
    onChange()
  }
  /** An empty field is missing, whatever was chosen beside it. */
  function readStatedValue(key: string): StatedValue {
    const text = raw[key]
    if (!text) return { value: null, state: 'MISSING' }
    const value = Number(text)
    return { value: Number.isNaN(value) ? null : value, state: stated[key] ?? 'KNOWN' }
  }
  return { raw, stated, type, state, readStatedValue }
}
