/*
 * Writes a method statement as a Word document laid out like a paper form. `formPieces` fixes the
 * reading direction once and returns cell makers, which the row functions use to build tables on a
 * grid of 12 columns. `buildMethodStatementDocx` joins those tables with a declaration and an
 * approval table and passes the body to `writeWord`. Title, version, steps and approval are read
 * from the statement, and the other entries from the form. A change to a row must keep its spans
 * adding up to 12.
 */
import type { TFunction } from 'i18next'
import {
  type CellStyle,
  docxCell,
  docxParagraph,
  docxRow,
  docxRuns,
  docxSpacer,
  docxTable,
  withinArabic,
} from '@/documents/wordMarkup'
import { localDay } from '@/core/localMoment'
import { DOCX_TYPE, writeWord } from '@/documents/writeWord'
import type { MethodStatement } from '../methodStatementRecords'
import { type MethodStatementForm, RESPONSIBLE_PERSONS } from './methodStatementForm'
import { METHOD_STATEMENT_WORK_TYPES } from './workTypes'

type Translate = TFunction<'methodStatements'>

const LABEL_FILL = 'B8CCE4'
const BAND_FILL = 'C6D9F1'
const TITLE_FILL = '002060'
const GREEN = '006100'
const RED = 'C00000'

/** Higher rows leave room to write by hand. */
const ROOMY = 480
/**
 * Height of the two approval rows, which have an empty cell to sign in.
 */
const FOR_SIGNATURE = 560

/** The cells and rows that a client's form is made of. */
function formPieces(rightToLeft: boolean) {
  // Null, undefined and empty text all become a single space, so callers can pass optional values
  // without checking them.
  const value = (text: string | null | undefined, span: number, style: CellStyle = {}) =>
    docxCell(text || ' ', { span, ...style }, rightToLeft)
  return {
    value,
    // The caller's style is spread last, so it can still override the alignment.
    centred: (text: string | null | undefined, span: number, style: CellStyle = {}) =>
      value(text, span, { align: 'center', ...style }),
    label: (text: string, span: number) =>
      docxCell(text, { span, fill: LABEL_FILL, bold: true, size: 10 }, rightToLeft),
    // A heading row across all 12 columns, also marked as a heading for `docxCell`.
    band: (text: string) =>
      docxRow(
        [
          docxCell(
            text,
            { span: 12, fill: BAND_FILL, bold: true, size: 10.5, align: 'center', isHeading: true },
            rightToLeft,
          ),
        ],
        380,
      ),
  }
}
type Pieces = ReturnType<typeof formPieces>

/**
 * Splits a list into rows of two. Three items give `ceil(3 / 2)` = 2 pairs, the second being the
 * third item and `undefined`, so users of the pair must allow for a missing second half. An empty
 * list gives no pairs.
 */
const inPairs = <Item>(items: readonly Item[]) =>
  Array.from(
    { length: Math.ceil(items.length / 2) },
    (_, pair) => [items[pair * 2]!, items[pair * 2 + 1]] as const,
  )

function titleRows(
  statement: MethodStatement,
  t: Translate,
  { value, centred }: Pieces,
  rightToLeft: boolean,
) {
  const isApproved = statement.status === 'APPROVED'
  // Superseded is tested first, because such a statement can still have the status 'APPROVED'. Any
  // status other than that gets the stamp for a document that is not approved.
  const stamp = statement.isSuperseded
    ? t('status.SUPERSEDED')
    : t(isApproved ? 'status.APPROVED' : 'form.notApprovedStamp')
  // Green needs both an approval and no later version that supersedes it; everything else is red.
  const colour = isApproved && !statement.isSuperseded ? GREEN : RED
  const title = {
    span: 12,
    fill: TITLE_FILL,
    colour: 'FFFFFF',
    bold: true,
    size: 14,
    align: 'center',
  } as const
  // The title shares a cell with a translated label, so in an Arabic document it goes through
  // `withinArabic` first.
  return [
    docxRow([docxCell(t('form.docTitle'), title, rightToLeft)], 520),
    docxRow([
      value(`${t('form.docRef')}: ${rightToLeft ? withinArabic(statement.title) : statement.title}`, 6, {
        bold: true,
      }),
      centred(`${t('form.docVersion')}: ${statement.version}`, 3),
      centred(stamp, 3, { bold: true, colour }),
    ]),
  ]
}

function projectRows(
  form: MethodStatementForm,
  t: Translate,
  { label, value, centred, band }: Pieces,
  rightToLeft: boolean,
) {
  // These cells give no span and take one column each, so the list of work types must have 12
  // entries to fill the row. That is also why the type is small and tight.
  const heading = { fill: LABEL_FILL, bold: true, size: 7.5, align: 'center', isTight: true } as const
  // All work types are printed, chosen or not, with the answers in a second row beneath. Both rows
  // map over the same list, which keeps each answer under its heading.
  return [
    docxRow([
      label(t('form.projectName'), 3),
      value(form.projectName, 5),
      label(t('form.startDate'), 2),
      centred(form.startDate, 2),
    ]),
    docxRow([
      label(t('form.workAreas'), 3),
      value(form.workAreas, 5),
      label(t('form.endDate'), 2),
      centred(form.endDate, 2),
    ]),
    docxRow([
      label(t('form.department'), 3),
      value(form.department, 4),
      label(t('form.responsibleManager'), 2),
      value(form.responsibleManager, 3),
    ]),
    docxRow([label(t('form.projectDescription'), 3), value(form.projectDescription, 9)], 600),
    band(t('form.workTypesTitle')),
    docxRow(
      METHOD_STATEMENT_WORK_TYPES.map((type) => docxCell(t(`form.workType.${type}`), heading, rightToLeft)),
      560,
    ),
    docxRow(
      METHOD_STATEMENT_WORK_TYPES.map((type) =>
        centred(form.workTypes.includes(type) ? t('form.yes') : '', 1, { bold: true }),
      ),
    ),
    docxRow([label(t('form.otherPermits'), 3), value(form.otherPermits, 9)], ROOMY),
  ]
}

/**
 * The contractor is taken out of the form by name, and the rest is read by the keys in
 * `RESPONSIBLE_PERSONS`. Those persons get a row even when nothing is filled in.
 */
function peopleRows(
  { contractor, ...form }: MethodStatementForm,
  t: Translate,
  { label, value, centred, band }: Pieces,
) {
  return [
    band(t('form.contractorTitle')),
    docxRow([
      label(t('form.companyName'), 2),
      value(contractor.name, 3),
      label(t('form.contractorResponsible'), 2),
      value(contractor.responsible, 2),
      label(t('form.phone'), 1),
      centred(contractor.phone, 2),
    ]),
    band(t('form.peopleTitle')),
    docxRow(['', t('form.name'), t('form.job'), t('form.phone')].map((text) => label(text, 3))),
    ...RESPONSIBLE_PERSONS.map((person) =>
      docxRow([
        label(t(`form.people.${person}`), 3),
        value(form[person].name, 3),
        value(form[person].role, 3),
        centred(form[person].phone, 3),
      ]),
    ),
  ]
}

function teamRows(form: MethodStatementForm, t: Translate, { label, value, band }: Pieces) {
  // An empty team becomes one blank member, so the form still prints a row to fill in by hand.
  const team = form.team.length > 0 ? form.team : [{ name: '', job: '' }]
  // Blank items go before numbering, so the numbers have no gaps: "Crane", a blank and "Radios"
  // print as "1- Crane" and "2- Radios".
  const equipment = form.equipment
    .filter((item) => item.trim() !== '')
    .map((item, index) => `${index + 1}- ${item}`)
  // A missing second member still yields two empty cells, which keeps the row at 4 × 3 columns.
  // With no equipment `inPairs` gives no rows, so one blank row of full width is added.
  return [
    band(t('form.teamTitle')),
    docxRow([t('form.name'), t('form.job'), t('form.name'), t('form.job')].map((text) => label(text, 3))),
    ...inPairs(team).map((pair) =>
      docxRow(pair.flatMap((member) => [value(member?.name, 3), value(member?.job, 3)])),
    ),
    band(t('form.equipmentDocTitle')),
    ...inPairs(equipment).map((pair) => docxRow(pair.map((item) => value(item, 6)))),
    ...(equipment.length === 0 ? [docxRow([value('', 12)])] : []),
  ]
}

/**
 * Steps without a description are left out, and the rest are numbered by position after that, not
 * by `sequenceNo`. Notes, activities and factors have no column here.
 */
const stepRows = ({ workSteps }: MethodStatement, t: Translate, { label, value, centred, band }: Pieces) => [
  band(t('form.stepsTitle')),
  docxRow([
    label('#', 1),
    label(t('form.stepDescription'), 6),
    label(t('form.stepEquipment'), 3),
    label(t('form.stepLocation'), 2),
  ]),
  ...workSteps
    .filter(({ description }) => description.trim() !== '')
    .map(({ description, equipment, location }, index) =>
      docxRow([
        centred(String(index + 1), 1, { bold: true }),
        value(description, 6),
        value(equipment, 3),
        value(location, 2),
      ]),
    ),
]

function siteRows(form: MethodStatementForm, t: Translate, { label, value, centred, band }: Pieces) {
  // As with the team, an empty list becomes one blank contact, so there is a row to write in.
  const contacts = form.emergencyContacts.length > 0 ? form.emergencyContacts : [{ name: '', phone: '' }]
  // When no emergency procedures are written, a standard introduction to the contacts takes their
  // place.
  return [
    docxRow([label(t('form.accessEgress'), 3), value(form.accessEgress, 9)], ROOMY),
    band(t('form.emergencyDocTitle')),
    docxRow([value(form.emergencyProcedures || t('form.emergencyContactsIntro'), 12)], ROOMY),
    ...contacts.map(({ name, phone }) =>
      docxRow([label(t('form.name'), 2), value(name, 5), label(t('form.phone'), 2), centred(phone, 3)]),
    ),
    docxRow([
      label(t('form.assemblyPoint'), 3),
      value(form.assemblyPoint, 3),
      label(t('form.emergencyShower'), 3),
      value(form.emergencyShower, 3),
    ]),
    docxRow([label(t('form.vehicleTraffic'), 3), value(form.vehicleTraffic, 9)], ROOMY),
  ]
}

function approvalRows(statement: MethodStatement, t: Translate, { label, value, centred, band }: Pieces) {
  const isApproved = statement.status === 'APPROVED'
  // A missing name or moment leaves its cell empty. The last four columns are left blank for the
  // signature.
  const line = (role: string, name: string | null, moment: string | null) =>
    docxRow(
      [label(role, 3), value(name, 3), centred(moment ? localDay(moment) : null, 2), value('', 4)],
      FOR_SIGNATURE,
    )
  // The preparer is printed in any status, but the approver's name and date only while the status
  // is 'APPROVED', so a draft does not show an earlier approval. The level changes only the
  // wording of the role.
  return [
    band(t('form.approvalTitle')),
    docxRow([
      label('', 3),
      label(t('form.name'), 3),
      label(t('form.date'), 2),
      label(t('form.signature'), 4),
    ]),
    line(t('form.preparedBy'), statement.createdByName, statement.createdAt),
    line(
      t(statement.approvalLevel === 'FINAL' ? 'form.finalApprovedBy' : 'form.approvedBy'),
      isApproved ? statement.approvedByName : null,
      isApproved ? statement.approvedAt : null,
    ),
  ]
}

/** The paper that a client accepts: the steps as they are saved, and the rest as it stands in the form. */
export function buildMethodStatementDocx(
  statement: MethodStatement,
  form: MethodStatementForm,
  translate: Translate,
  rightToLeft: boolean,
) {
  const pieces = formPieces(rightToLeft)
  // The order here is the order on paper.
  const tables = [
    titleRows(statement, translate, pieces, rightToLeft),
    projectRows(form, translate, pieces, rightToLeft),
    peopleRows(form, translate, pieces),
    teamRows(form, translate, pieces),
    stepRows(statement, translate, pieces),
    siteRows(form, translate, pieces),
  ]
  const declaration = docxRuns(translate('form.declaration'), { size: 9.5, bold: true }, rightToLeft)
  // Word joins tables that follow one another directly, so a spacer comes after each of these. The
  // declaration stands right above the table where people sign.
  const body = [
    ...tables.flatMap((rows) => [docxTable(rows, rightToLeft), docxSpacer(rightToLeft)]),
    docxParagraph(declaration, rightToLeft, 'start', 120),
    docxTable(approvalRows(statement, translate, pieces), rightToLeft),
  ].join('')
  return writeWord({ title: statement.title, body, rightToLeft })
}

/**
 * Takes the same arguments as the builder and wraps the bytes for the browser. The cast affects
 * types only: `Blob` wants an array backed by a plain `ArrayBuffer`.
 */
export const methodStatementDocxBlob = (...about: Parameters<typeof buildMethodStatementDocx>) =>
  new Blob([buildMethodStatementDocx(...about) as Uint8Array<ArrayBuffer>], { type: DOCX_TYPE })
