import { useSearchParams } from 'react-router'

/** The record that the address asks to open: `?focus=<id>`. */
export const useFocusedRecord = () => useSearchParams()[0].get('focus') || null
