/*
 * Lays out a risk assessment as a printable form of 15 columns, with a list of notes beside it.
 * Hazards that do not apply are dropped, the others are grouped into steps, and a hazard becomes
 * twelve cells, before which its step puts three that span all its rows. Head and approval rows go
 * around these, and `setOut` places the whole. Cells carry no column of their own, so their order
 * and spans decide where they land. Heights are estimated from the same widths that the columns
 * have.
 */
import { estimateLineCount } from '@/documents/estimateLineCount'
import { localDay } from '@/core/localMoment'
import { type LanguageCode, textIn } from '@/core/translations'
import { setOut, type SpannedRow } from '@/documents/spannedCells'
import type { RequirementRef, RiskAssessment, RiskAssessmentRow } from '../riskAssessmentRecords'
import { controlTypeLabel } from '../riskAssessments/describeRiskRow'
import { describeRow } from '../riskAssessments/describeRow'
import {
  type HazardStep,
  hazardName,
  inSteps,
  isPlaceholder,
  toConfirm,
} from '../riskAssessments/hazardSteps'
import { riskLevel } from '../riskAssessments/riskLevels'
import { activityName, type SourceNames } from '../riskAssessments/useSourceNames'
import {
  GREEN,
  levelLook,
  NAVY,
  RED,
  rowHeightForLines,
  sheetPieces,
  WHITE,
  type WorkbookTexts,
} from './sheetPieces'

export interface RiskWorkbookOptions extends WorkbookTexts {
  /**
   * Handed in because it comes from a hook, which cannot be called while a sheet is being built.
   */
  names: SourceNames
  organizationName: string | null
  /** Part of it is in other words than people approved. */
  isTranslated: boolean
}

/** What is to be said of a hazard besides its line. */
export interface WorkbookNote {
  /**
   * The number printed beside the step, counted from 1 among the steps that are on the sheet.
   */
  step: number
  hazard: string
  text: string
}

/**
 * The order of the keys is the order on the sheet: widths are read off by position, and the cells
 * of a row have to follow it. The spans below are written for 15 columns, so one more or less here
 * means changing them too.
 */
const COLUMNS = {
  number: 5,
  step: 28,
  tasks: 22,
  persons: 20,
  category: 18,
  hazard: 28,
  impact: 22,
  initialSeverity: 8,
  initialLikelihood: 9,
  initialResult: 11,
  controlType: 16,
  controls: 70,
  finalSeverity: 8,
  finalLikelihood: 9,
  finalResult: 11,
}
export const ASSESSMENT_WIDTHS = Object.values(COLUMNS)

/** How wide a cell is that begins in this column and spans several. */
function widthFrom(column: keyof typeof COLUMNS, count: number) {
  // From 'hazard' over 4 columns this gives 28 + 22 + 8 + 9 = 67. The count has to match the
  // `columns` of the cell that is measured, or its row comes out too low or too high.
  const first = Object.keys(COLUMNS).indexOf(column)
  return ASSESSMENT_WIDTHS.slice(first, first + count).reduce((sum, width) => sum + width)
}

/** That of a row in which each text, in a cell of this width, shows whole. */
const heightFor = (least: number, texts: [text: string | null, width: number][]) =>
  Math.max(least, ...texts.map(([text, width]) => rowHeightForLines(estimateLineCount(text, width))))

/** Numbers that stand behind Arabic letters would change places. */
const LEFT_TO_RIGHT_MARK = '\u200e'

/** Nobody has reviewed an assessment in which a hazard is still to confirm. */
function madeBy(assessment: RiskAssessment, t: WorkbookTexts['t']) {
  const { generatedBy, aiProvider, aiModel } = assessment
  const isByAi = generatedBy === 'AI'
  const open = toConfirm(assessment).length
  // Provider and model are named in full once nothing is left to confirm. Until then the line
  // gives the origin with the number of hazards still open.
  if (open === 0)
    return isByAi ? t('xlsx.byAi', { provider: aiProvider ?? '', model: aiModel ?? '' }) : t('xlsx.byLibrary')
  const origin = isByAi ? `${t('raSection.byAi')} ${aiModel}` : t('raSection.byLibrary')
  return `${t('raSection.generatedBy')}: ${origin} · ${t('applicability.TO_CONFIRM')}: ${open}`
}

/** What the work is and who answers for it, and the heads of the columns. */
function headRows(
  assessment: RiskAssessment,
  { t, lang, organizationName, isTranslated }: RiskWorkbookOptions,
): SpannedRow[] {
  const { cell, label, head } = sheetPieces(lang)
  const { isStale } = assessment
  const isApproved = assessment.status === 'APPROVED'
  const statement = `${t('xlsx.methodStatement')}: ${assessment.methodStatementTitle ?? ''} (v${assessment.methodStatementVersion})`
  // These add up rather than replace each other: an approved assessment that is stale keeps its
  // approved stamp with the stale one behind it, and the colour below turns from green to red. A
  // translation adds its word without changing the colour.
  const stamp = [
    isApproved ? t('status.APPROVED') : t('xlsx.draftStamp'),
    ...(isStale ? [t('raSection.stale')] : []),
    ...(isTranslated ? [t('xlsx.translated')] : []),
  ]
  const day = assessment.assessmentDate
  const title = 'Risk Assessment'
  const about = { bold: true, colour: NAVY }
  // An empty text gets the dash as well as a missing one, so that a blank field is seen to be
  // blank.
  const value = (text: string | null | undefined, columns?: number) =>
    cell(text || '—', { columns, bold: true })
  const rated = (name: string) => head(name, { columns: 3 })
  const whole = (name: string) => head(name, { rows: 2 })
  const parts = [t('xlsx.cols.severity'), t('xlsx.cols.likelihood'), t('xlsx.cols.result')].map((name) =>
    head(name, { size: 9 }),
  )
  // Cells that span several rows take up room in the rows below, which therefore list fewer. The
  // first row fills 2 + 10 + 3 columns; the next two give just the 10 in the middle, as name and
  // stamp reach down three rows. The last row holds six small heads, which fall under the two
  // groups of three, since the other heads are two rows high.
  return [
    {
      height: 30,
      cells: [
        cell(organizationName?.trim() || 'NORVA Site Safety', { columns: 2, rows: 3, size: 12, ...about }),
        cell(lang === 'ar' ? `تقييم المخاطر / ${title}` : title, {
          columns: 10,
          bold: true,
          size: 16,
          colour: WHITE,
          fill: NAVY,
        }),
        cell(stamp.join(' - '), {
          columns: 3,
          rows: 3,
          bold: true,
          size: 12,
          colour: isApproved && !isStale ? GREEN : RED,
        }),
      ],
    },
    { height: 24, cells: [cell(t('xlsx.formTitle'), { columns: 10, bold: true, size: 13 })] },
    {
      height: heightFor(22, [[statement, widthFrom('hazard', 4)]]),
      cells: [
        cell(`${t('xlsx.issueDate')}: ${LEFT_TO_RIGHT_MARK}${day}`, { columns: 3, ...about }),
        cell(statement, { columns: 4, ...about }),
        cell(madeBy(assessment, t), { columns: 3, colour: NAVY }),
      ],
    },
    {
      height: heightFor(30, [
        [assessment.contractor, COLUMNS.tasks],
        [assessment.workArea, widthFrom('category', 2)],
        [assessment.project, widthFrom('initialSeverity', 4)],
      ]),
      cells: [
        label(t('xlsx.contractor'), { columns: 2 }),
        value(assessment.contractor),
        label(t('xlsx.workArea')),
        value(assessment.workArea, 2),
        label(t('xlsx.project')),
        value(assessment.project, 4),
        label(t('xlsx.date')),
        value(day, 3),
      ],
    },
    {
      height: 22,
      cells: [
        whole('#'),
        whole(t('xlsx.cols.step')),
        whole(t('xlsx.cols.tasks')),
        whole(t('xlsx.cols.persons')),
        whole(t('xlsx.cols.classification')),
        whole(t('xlsx.cols.hazard')),
        whole(t('xlsx.cols.impact')),
        rated(t('xlsx.cols.initial')),
        whole(t('xlsx.cols.controlType')),
        whole(t('xlsx.cols.controls')),
        rated(t('xlsx.cols.residual')),
      ],
    },
    { height: 30, cells: [...parts, ...parts] },
  ]
}

/** The controls that were chosen. Where there are none yet, those that the library offers. */
const withControls = (row: RiskAssessmentRow, lang: LanguageCode): RiskAssessmentRow =>
  row.controlMeasures.length > 0
    ? row
    : {
        ...row,
        controlMeasures: row.controlSuggestions.map(({ title, titleAr }) => textIn(lang, title, titleAr)),
      }

/**
 * Gives the twelve cells from persons to the final result; `stepRows` adds number, step and tasks.
 * The hazard's text and the height go along because the notes and the step's own height need them.
 */
function hazardRow(row: RiskAssessmentRow, { t, lang, names }: RiskWorkbookOptions) {
  const { cell, text } = sheetPieces(lang)
  // A placeholder has no hazard to describe yet, so it shows the text for field verification in
  // red and leaves persons, impact and controls empty. Its category and rating cells are written
  // as for other rows.
  const isUnknown = isPlaceholder(row)
  const described = describeRow(withControls(row, lang), lang)
  const texts = {
    persons: isUnknown ? '' : described.personsExposed,
    category: names.sourceName(row) || (row.aiNotInLibrary ? t('xlsx.notInLibrary') : ''),
    hazard: isUnknown ? t('fieldVerificationText') : hazardName(row, lang),
    impact: isUnknown ? '' : described.impact,
    controlType: isUnknown
      ? ''
      : row.controlType || described.controlTypes.map((type) => controlTypeLabel(type, lang)).join(' / '),
    controls: isUnknown
      ? ''
      : described.controlsOrdered.map((control, place) => `${place + 1}- ${control}`).join('\n'),
  }
  const rating = (
    severity: number | null,
    likelihood: number | null,
    stored: typeof row.initialRiskLevel,
  ) => {
    // The stored level goes before the one worked out from the numbers. Without it, 3 and 4 make
    // 12, which is HIGH.
    const level = stored ?? riskLevel(severity, likelihood)
    const name = level && t(`riskLevel.${level}`)
    // A product needs both numbers: 2 and 3 show as 6 with the name of the level. If one is
    // missing, the name of a stored level stands alone, or the cell stays empty.
    const result = severity && likelihood ? `${severity * likelihood} - ${name}` : name
    return [
      cell(severity, { bold: true }),
      cell(likelihood, { bold: true }),
      cell(result, level ? levelLook(level) : {}),
    ]
  }
  // The keys of `texts` have to be names of columns, as the width for the estimate is found by
  // them. The cast hides a wrong one from the compiler.
  const lines = Object.entries(texts).map(([column, value]) =>
    estimateLineCount(value, COLUMNS[column as keyof typeof texts]),
  )
  return {
    hazard: texts.hazard,
    height: rowHeightForLines(Math.max(2, ...lines)),
    cells: [
      cell(texts.persons),
      cell(texts.category, { bold: true }),
      text(texts.hazard, { bold: true, colour: isUnknown ? RED : undefined }),
      text(texts.impact),
      ...rating(row.initialSeverity, row.initialLikelihood, row.initialRiskLevel),
      cell(texts.controlType),
      text(texts.controls, { isAtTop: true }),
      ...rating(row.finalSeverity, row.finalLikelihood, row.finalRiskLevel),
    ],
  }
}

/** Titles of laws and standards go on behind a dash with what the sheet has no room for. */
export function shortReferenceTitle(title: string) {
  // Cuts at a dash with a space on both sides, so 'Work at Height - Part 2' becomes 'Work at
  // Height' while a hyphen inside a number or word stays.
  const name = title.split(/ [-–] /)[0]!.trim()
  // 117 characters and three dots keep a shortened name within 120.
  return name.length > 120 ? `${name.slice(0, 117)}...` : name
}

function referenceText({ title, titleAr, kind, source, clause }: RequirementRef, lang: LanguageCode) {
  const name = shortReferenceTitle(textIn(lang, title, titleAr))
  // The clause is written just where a source is known, as in 'Lifting (Site Rules §4)'. Other
  // kinds of reference show their name alone.
  const whole =
    kind === 'POLICY_CLAUSE' && source ? `${name} (${source}${clause ? ` §${clause}` : ''})` : name
  // Holds the last bracket in its place between Arabic lines.
  return /\p{Script=Arabic}/u.test(whole) ? whole : whole + LEFT_TO_RIGHT_MARK
}

function noteOf(row: RiskAssessmentRow, { t, lang }: WorkbookTexts) {
  const { applicability, aiSuggested, initialSeverity, initialLikelihood } = row
  // Parts that do not apply come out as false or empty and are filtered away, so a hazard with
  // nothing to say gives an empty text, for which no note is made. A placeholder is not marked for
  // field verification here because its hazard cell says so already. Suggested numbers are listed
  // as long as the initial severity or likelihood is missing.
  return [
    applicability === 'TO_CONFIRM' && t('xlsx.toConfirm'),
    applicability === 'REQUIRES_FIELD_VERIFICATION' &&
      !isPlaceholder(row) &&
      t('applicability.REQUIRES_FIELD_VERIFICATION'),
    aiSuggested &&
      !(initialSeverity && initialLikelihood) &&
      t('xlsx.aiSuggestion', {
        is: row.suggestedInitialSeverity ?? '-',
        il: row.suggestedInitialLikelihood ?? '-',
        fs: row.suggestedFinalSeverity ?? '-',
        fl: row.suggestedFinalLikelihood ?? '-',
      }),
    row.ratingNote,
    ...row.requirementRefs.map((reference) => referenceText(reference, lang)),
  ]
    .filter(Boolean)
    .join('\n')
}

/** A step stands beside all of its hazards, and may need more room than they do. */
function stepRows(
  step: HazardStep,
  number: number,
  hazards: ReturnType<typeof hazardRow>[],
  lang: LanguageCode,
) {
  const { cell } = sheetPieces(lang)
  const rows = hazards.length
  // An activity shared by several hazards is named once, in the order of its first appearance.
  // Without any, the step's description fills the tasks too.
  const activities = new Set(step.rows.flatMap(({ activityKey }) => activityKey ?? []))
  const tasks = [...activities].map(activityName).join('\n') || step.description
  const needed = heightFor(0, [
    [step.description, COLUMNS.step],
    [tasks, COLUMNS.tasks],
  ])
  // What the step's text needs beyond the height of its hazards goes to the last of them: with 90
  // needed and two rows of 30, the last becomes 60. If the hazards are high enough, nothing is
  // added.
  const missing = Math.max(0, needed - hazards.reduce((sum, { height }) => sum + height, 0))
  // The first row alone carries the step's three cells, which span the rest. Repeating them
  // further down would push the hazard's cells out of their columns.
  return hazards.map(({ cells, height }, place): SpannedRow => ({
    height: place === rows - 1 ? height + missing : height,
    cells:
      place === 0
        ? [
            cell(number, { rows, bold: true, size: 12 }),
            cell(step.description, { rows, bold: true }),
            cell(tasks, { rows }),
            ...cells,
          ]
        : cells,
  }))
}

/** Where it is signed by hand. */
function approvalRows(assessment: RiskAssessment, { t, lang }: WorkbookTexts): SpannedRow[] {
  const { cell, label } = sheetPieces(lang)
  // The approver's name and day are filled in for an approved assessment alone. The signatures and
  // the preparer's date stay blank for the pen.
  const isApproved = assessment.status === 'APPROVED'
  const heads = [t('xlsx.name'), t('xlsx.dateCol'), t('xlsx.signature')]
  const role = (name: string) => cell(name, { columns: 2, bold: true })
  return [
    { cells: [] },
    { height: 24, cells: [label(t('xlsx.approvalTitle'), { columns: 15, size: 12 })] },
    {
      cells: [
        label('', { columns: 2 }),
        ...heads.map((name) => label(name, { columns: 2 })),
        label('', { columns: 2 }),
        ...heads.map((name, place) => label(name, { columns: place < 2 ? 2 : 1 })),
      ],
    },
    {
      height: 40,
      cells: [
        role(t('xlsx.preparedBy')),
        cell(assessment.createdByName, { columns: 2 }),
        cell('', { columns: 2 }),
        cell('', { columns: 2 }),
        role(t(assessment.approvalLevel === 'FINAL' ? 'xlsx.finalApprovedBy' : 'xlsx.approvedBy')),
        cell(isApproved ? assessment.approvedByName : '', { columns: 2 }),
        cell(isApproved && assessment.approvedAt ? localDay(assessment.approvedAt) : '', { columns: 2 }),
        cell(''),
      ],
    },
    { cells: [] },
    { height: 30, cells: [cell(t('xlsx.footer'), { columns: 15, italic: true, size: 9, isBare: true })] },
  ]
}

/** The form itself, with what is to be noted of its hazards. */
export function buildAssessmentSheet(assessment: RiskAssessment, options: RiskWorkbookOptions) {
  // Filtered before the grouping, so that hazards which do not apply leave neither a row nor a
  // note, and the numbers of the steps run without gaps.
  const steps = inSteps(assessment.rows.filter(({ applicability }) => applicability !== 'NOT_APPLICABLE'))
  const notes: WorkbookNote[] = []
  const lines = steps.flatMap((step, place) => {
    // Notes are gathered while the rows are written, which keeps them in the order of the sheet
    // and under the hazard's name as it is printed there.
    const hazards = step.rows.map((row) => {
      const written = hazardRow(row, options)
      const text = noteOf(row, options)
      if (text) notes.push({ step: place + 1, hazard: written.hazard, text })
      return written
    })
    return stepRows(step, place + 1, hazards, options.lang)
  })
  return {
    ...setOut([...headRows(assessment, options), ...lines, ...approvalRows(assessment, options)]),
    notes,
  }
}
