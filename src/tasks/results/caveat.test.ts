/*
 * Checks the caveat of a stored result in English and in Arabic. Most rows run the real
 * calculators, so the Arabic sentences are tested against the fields those calculators return, and
 * the English ones against their own words. The last two rows are written by hand: a kind without
 * an Arabic sentence shows its stored text in both languages, and a result without notes or reason
 * shows nothing.
 */
import i18next from 'i18next'
import { expect, test } from 'vitest'
import { storageCompatibility } from '../calculators/chemicalStorage'
import { gfciCompliance } from '../calculators/electrical'
import { protectiveSystem } from '../calculators/excavation'
import { caveatText } from './caveat'
import type { StoredCalculation } from './storedResult'

/**
 * A third argument acts as the company's limit and goes into both the calculation and the
 * snapshot. Without it `governingLimits` is undefined, and the sentence falls back to 1.5 m.
 */
const trench = (depthM: number, madeEntirelyInStableRock = false, protectiveSystemDepthM?: number) => ({
  kind: 'protectiveSystem',
  ...protectiveSystem({ depthM, madeEntirelyInStableRock }, { protectiveSystemDepthM }),
  governingLimits: protectiveSystemDepthM && [
    { key: 'protectiveSystemDepthM', governedBy: 'POLICY', effective: protectiveSystemDepthM },
  ],
})

/**
 * The wiring is fixed within the rule's scope, so the voltage alone decides whether the rule
 * applies: 120 is inside, 240 is not.
 */
const receptacle = (voltage: number, hasGfciProtection: boolean, hasAssuredGroundingProgram: boolean) => {
  const wiring = { amperage: 15, singlePhase: true, isPermanentWiring: false }
  return { ...wiring, voltage, hasGfciProtection, hasAssuredGroundingProgram }
}

const store = (a: 'ACIDS' | 'BASES' | 'FLAMMABLES', b: 'ACIDS' | 'BASES' | 'FLAMMABLES') => ({
  storageHazardClassA: a,
  storageHazardClassB: b,
})

/**
 * The inputs are kept beside the outputs because the Arabic text reads `hasGfciProtection` from
 * them to tell the two compliant cases apart.
 */
const judgedReceptacle = (inputs: ReturnType<typeof receptacle>) => ({
  inputs,
  outputs: { kind: 'gfciCompliance', ...gfciCompliance(inputs) },
})
/**
 * The Arabic sentence takes both hazard classes from the inputs.
 */
const judgedStore = (inputs: ReturnType<typeof store>) => ({
  inputs,
  outputs: { kind: 'storageCompatibility', ...storageCompatibility(inputs) },
})

// Each row holds a calculation and the patterns for its English and Arabic text. The depths 1, 2
// and 7 walk through the ranges: below 1.5 m, between the limits, and beyond 6.1 m.
test.each([
  [{ outputs: trench(8, true) }, /^Excavation is made entirely in stable rock/, /^الحفر كله في صخر مستقر/],
  [{ outputs: trench(1) }, /^Below the 1\.5 m/, /^دون حد 1\.5 م/],
  [{ outputs: trench(1, false, 1.2) }, /^Below the governing 1\.2 m/, /^دون الحد الحاكم 1\.2 م/],
  [{ outputs: trench(2) }, /^A protective system/, /^يلزم نظام حماية/],
  [{ outputs: trench(7) }, /^At or beyond 6\.1 m/, /^من 6\.1 م/],
  [judgedReceptacle(receptacle(240, true, true)), /^1926\.404/, /^البند/],
  [judgedReceptacle(receptacle(120, false, false)), /^Not compliant/, /^غير مطابق/],
  [judgedReceptacle(receptacle(120, true, true)), /^Compliant: GFCI/, /^مطابق: توجد حماية GFCI/],
  [judgedReceptacle(receptacle(120, false, true)), /^Compliant: covered/, /^مطابق: يشمله برنامج/],
  [judgedStore(store('ACIDS', 'ACIDS')), /^Same hazard class/, /^فئة الخطورة نفسها/],
  [judgedStore(store('ACIDS', 'BASES')), /^ACIDS and BASES must be/, /^أحماض مع قلويات: يجب الفصل/],
  [judgedStore(store('ACIDS', 'FLAMMABLES')), /are not on this/, /^أحماض مع مواد قابلة للاشتعال: ليست/],
  [{ outputs: { kind: 'newKind', notes: 'Only this.' } }, /^Only this\.$/, /^Only this\.$/],
  [{ outputs: { kind: 'gfciCompliance', compliant: true } }, /^$/, /^$/],
])('%o', (calculation, english, arabic) => {
  // Rows that give only outputs get empty inputs; the others overwrite them.
  const record = { inputs: {}, ...calculation } as StoredCalculation
  expect(caveatText(record, i18next.getFixedT('en', ['tasks', 'taskResults']), 'en')).toMatch(english)
  expect(caveatText(record, i18next.getFixedT('ar', ['tasks', 'taskResults']), 'ar')).toMatch(arabic)
})
