/*
 * Lays out the printed guide to the risk numbers: what severity and likelihood mean, what to do at
 * a level of risk, the order of controls and the 5 by 5 matrix. Small row builders make the
 * repeated shapes from the pieces of sheetPieces, and setOut turns the finished list into sheet
 * content. The layout rests on a grid of seven columns, whose widths the caller sets.
 */
import { estimateLineCount } from '@/documents/estimateLineCount'
import { setOut, type SpannedRow } from '@/documents/spannedCells'
import { CONTROL_HIERARCHY, controlTypeLabel, severityPhrase } from '../riskAssessments/describeRiskRow'
import { riskLevel } from '../riskAssessments/riskLevels'
import {
  GREY,
  levelLook,
  NAVY,
  rowHeightForLines,
  sheetPieces,
  WHITE,
  type WorkbookTexts,
} from './sheetPieces'

const SCALE = [1, 2, 3, 4, 5] as const
const FROM_WORST = SCALE.toReversed()
/**
 * The scores are printed text. The matrix below takes its colours from riskLevel instead, so a
 * change of thresholds there has to be repeated here, or the two tables disagree.
 */
const LEVELS = [
  { level: 'HIGH', scores: '10-25', action: 'actionHigh' },
  { level: 'MEDIUM', scores: '5-9', action: 'actionMedium' },
  { level: 'LOW', scores: '1-4', action: 'actionLow' },
] as const

const GAP: SpannedRow = { cells: [] }

/** What the numbers of an assessment mean, for whoever gets it on paper. */
export function buildGuideSheet({ t, lang }: WorkbookTexts) {
  const { cell, text, label, head } = sheetPieces(lang)
  const section = (title: string): SpannedRow => ({
    cells: [head(title, { columns: 7, size: 12 })],
    height: 22,
  })
  const labels = (first: string, second: string): SpannedRow => ({
    cells: [label(first), label(second, { columns: 6 })],
  })
  // Name and meaning take 1 + 6 columns. The row is as high as the longer of the two needs, since
  // a level such as "10-25" with its word can wrap in the narrow cell while its meaning fits on
  // one line.
  const line = (name: string | number, meaning: string, look = {}): SpannedRow => ({
    cells: [cell(name, { bold: true, ...look }), text(meaning, { columns: 6 })],
    height: rowHeightForLines(Math.max(estimateLineCount(meaning, 80), estimateLineCount(String(name), 14))),
  })
  const rating = labels(t('xlsx.guide.rating'), t('xlsx.guide.description'))

  // Rows must add up to seven columns: in the matrix that is a head of 2 and five of 1. Severity
  // falls downwards and likelihood rises to the right, so the first row reads 5, then 5, 10, 15,
  // 20, 25, with the worst score in the upper right corner.
  return setOut([
    {
      cells: [cell(t('xlsx.guide.title'), { columns: 7, bold: true, size: 16, colour: WHITE, fill: NAVY })],
      height: 30,
    },
    GAP,
    section(t('xlsx.guide.severityTitle')),
    rating,
    ...FROM_WORST.map((severity) => line(severity, severityPhrase(severity, lang))),
    GAP,
    section(t('xlsx.guide.likelihoodTitle')),
    rating,
    ...FROM_WORST.map((likelihood) => line(likelihood, t(`xlsx.guide.likelihood${likelihood}`))),
    GAP,
    section(t('xlsx.guide.levelsTitle')),
    labels(t('xlsx.guide.score'), t('xlsx.guide.action')),
    ...LEVELS.map(({ level, scores, action }) =>
      line(`${scores} ${t(`riskLevel.${level}`)}`, t(`xlsx.guide.${action}`), levelLook(level)),
    ),
    { cells: [text(t('xlsx.guide.criterion'), { columns: 7, bold: true })], height: 22 },
    GAP,
    section(t('xlsx.guide.hierarchyTitle')),
    ...CONTROL_HIERARCHY.map((type) => line(controlTypeLabel(type, lang), t(`xlsx.guide.hierarchy${type}`))),
    GAP,
    section(t('xlsx.guide.matrixTitle')),
    {
      cells: [
        label(`${t('xlsx.guide.severityShort')} \\ ${t('xlsx.guide.likelihoodShort')}`, { columns: 2 }),
        ...SCALE.map((likelihood) => label(likelihood)),
      ],
    },
    ...FROM_WORST.map((severity) => ({
      cells: [
        cell(severity, { columns: 2, bold: true, fill: GREY }),
        ...SCALE.map((likelihood) =>
          cell(severity * likelihood, levelLook(riskLevel(severity, likelihood)!)),
        ),
      ],
    })),
  ])
}
