import { useState } from 'react'
import { emergencyCalls } from './emergencyCalls'

/** A field in which somebody says what happens, and what becomes of their report. */
export function useEmergencyReport() {
  const [description, setDescription] = useState('')
  const [arrived, setArrived] = useState('')
  const text = description.trim()
  const call = emergencyCalls.useCalls().waiting.find(({ content }) => content === text)
  return {
    description,
    setDescription,
    text,
    isSending: call !== undefined && !call.isLate,
    /** Nobody has answered yet: they have to call for help in another way, and be told so. */
    isUnheard: call?.isLate ?? false,
    /** Of what the field says now: it may be another emergency. */
    isReported: text !== '' && arrived === text,
    report: async () => void ((await emergencyCalls.call(text)) && setArrived(text)),
  }
}
