import { chromium } from 'playwright-core'
import { startApplication } from '../tests/startApplication'
import { measureManyRecords } from './manyRecords'
import { measureFunctionCall } from './functionCall'
import { measureLoad } from './load'
import { isKept, type Measure, printTable } from './measure'
import { measureOpening } from './opening'
import { measureWeakNetwork } from './weakNetwork'
import { measureWeight } from './weight'

/** In this order; the last one ends the application. */
const MEASUREMENTS = [
  measureWeight,
  measureWeakNetwork,
  measureOpening,
  measureLoad,
  measureManyRecords,
  measureFunctionCall,
]

/** Prints what was measured, and answers whether every budget is kept. */
export async function keepsBudgets(): Promise<boolean> {
  const application = await startApplication()
  const browser = await chromium.launch({ executablePath: process.env.CHROMIUM_PATH })
  const measures: Measure[] = []
  try {
    for (const measure of MEASUREMENTS) measures.push(...(await measure(application, browser)))
  } finally {
    await browser.close()
    await application.end()
  }
  printTable(measures)
  return measures.every(isKept)
}
