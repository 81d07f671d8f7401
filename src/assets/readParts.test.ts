/*
 * Takes two parts through readParts and then twice through completeParts, with a findings source
 * that fails two times before it answers.
 */
import { expect, test } from 'vitest'
import { fail, ok, type ServiceResult } from '@/core/serviceResult'
import { completeParts, readParts } from './readParts'

test('what could not be read is read again, and nothing is complete without it', async () => {
  const answers: ServiceResult<string[]>[] = [fail('No network'), fail('Still none'), ok(['Worn rope'])]
  const asked: string[] = []
  const sources = {
    assets: async () => (asked.push('assets'), ok(['Crane'])),
    findings: async () => (asked.push('findings'), answers.shift()!),
  }
  const known = await readParts(sources)
  expect(known).toEqual({ assets: ['Crane'], findings: null })
  expect(await completeParts(sources, known)).toMatchObject({ success: false, message: 'Still none' })
  expect(await completeParts(sources, known)).toEqual(ok({ assets: ['Crane'], findings: ['Worn rope'] }))
  // Assets are asked for once, since known already holds them. Findings are asked for each time
  // because completeParts leaves known as it was, with null.
  expect(asked).toEqual(['assets', 'findings', 'findings', 'findings'])
})
