/*
 * Starts one application and one browser, runs the chosen measurements on them one after another
 * and prints each table as soon as it is there. The function call stops the application, so it has
 * to stay last among the measurements.
 */
import { chromium } from 'playwright-core'
import { startApplication } from '../tests/startApplication'
import { measureManyRecords } from './manyRecords'
import { measureFunctionCall } from './functionCall'
import { measureLoad } from './load'
import { measureLongRegister } from './longRegister'
import { isKept, type Measure, printTable } from './measure'
import { measureOpening } from './opening'
import { measureWeakNetwork } from './weakNetwork'
import { measureWeight } from './weight'

/** In this order. */
const MEASUREMENTS = {
  weight: measureWeight,
  'weak-network': measureWeakNetwork,
  opening: measureOpening,
  'long-register': measureLongRegister,
  load: measureLoad,
  'many-records': measureManyRecords,
  'function-call': measureFunctionCall,
}

/** Prints what was measured, all of it or what is named, and answers whether every budget is kept. */
export async function keepsBudgets(names: string[]): Promise<boolean> {
  // Checked before anything starts, so a mistyped name leaves nothing to close.
  const unknown = names.filter((name) => !(name in MEASUREMENTS))
  if (unknown.length > 0) throw new Error(`Not measured: ${unknown}. There is ${Object.keys(MEASUREMENTS)}.`)
  const application = await startApplication()
  const browser = await chromium.launch({ executablePath: process.env.CHROMIUM_PATH })
  const measures: Measure[] = []
  try {
    for (const [name, measure] of Object.entries(MEASUREMENTS)) {
      // No names means all of them; the order stays that of MEASUREMENTS, whatever order the names
      // have.
      if (names.length > 0 && !names.includes(name)) continue
      const measured = await measure(application, browser)
      printTable(measured)
      measures.push(...measured)
    }
  } finally {
    await browser.close()
    // Also reached after the function call has already stopped the application.
    await application.end()
  }
  // Measures without a budget count as kept.
  return measures.every(isKept)
}
