/*
 * Builds the bytes of a Word file in memory, as a zip of small XML parts. The caller brings the
 * finished markup of the body; writeWord sets the page settings behind it and adds the parts for
 * styles, footer, title and content types. Two relationship lists tie the parts together: one
 * leads from the package to the document, the other from the document to its styles and footer.
 * The parts find each other by name and id alone, so a path or id changed in one place has to
 * change in the others too.
 */
import { strToU8, zipSync } from 'fflate'
import { docxParagraph, docxRuns, escapeXml, FONTS, PAGE } from './wordMarkup'

interface WordDocument {
  /**
   * Goes into the file's properties and not onto a page; a heading that readers should see has to
   * be in the body.
   */
  title: string
  /** Paragraphs and tables, as `wordMarkup.ts` writes them. */
  body: string
  /**
   * Reaches the section settings and nothing else here: the body goes in as given, and styles and
   * footer are the same for both directions.
   */
  rightToLeft: boolean
}

export const DOCX_TYPE = 'application/vnd.openxmlformats-officedocument.wordprocessingml.document'

/**
 * Serves twice: as the start of relationship types, and as the namespace of the r: prefix by which
 * the section names its footer.
 */
const OFFICE = 'http://schemas.openxmlformats.org/officeDocument/2006/relationships'
const PACKAGE = 'http://schemas.openxmlformats.org/package/2006'
const WORD = 'http://schemas.openxmlformats.org/wordprocessingml/2006/main'
const WORD_TYPE = 'application/vnd.openxmlformats-officedocument.wordprocessingml'
const PRODUCT = 'NORVA Site Safety'

/**
 * The extension xml alone would make every part plain XML, so four parts are named with their own
 * type. Names begin with a slash here but not in the zip. A part added to writeWord needs its line
 * here too.
 */
const CONTENT_TYPES =
  `<Types xmlns="${PACKAGE}/content-types">` +
  '<Default Extension="rels" ContentType="application/vnd.openxmlformats-package.relationships+xml"/>' +
  '<Default Extension="xml" ContentType="application/xml"/>' +
  `<Override PartName="/word/document.xml" ContentType="${WORD_TYPE}.document.main+xml"/>` +
  `<Override PartName="/word/styles.xml" ContentType="${WORD_TYPE}.styles+xml"/>` +
  `<Override PartName="/word/footer1.xml" ContentType="${WORD_TYPE}.footer+xml"/>` +
  '<Override PartName="/docProps/core.xml" ContentType="application/vnd.openxmlformats-package.core-properties+xml"/>' +
  '</Types>'

/**
 * A target is read from the folder of the part that owns the list: word/document.xml from the
 * root, but styles.xml from within word. Nothing is escaped, so pass fixed texts.
 */
const relationships = (targets: [id: string, type: string, target: string][]) =>
  `<Relationships xmlns="${PACKAGE}/relationships">` +
  targets
    .map(([id, type, target]) => `<Relationship Id="${id}" Type="${type}" Target="${target}"/>`)
    .join('') +
  '</Relationships>'

/**
 * The title is escaped because an ampersand or an angle bracket in it would break the XML.
 */
const coreProperties = (title: string) =>
  `<cp:coreProperties xmlns:cp="${PACKAGE}/metadata/core-properties" xmlns:dc="http://purl.org/dc/elements/1.1/">` +
  `<dc:title>${escapeXml(title)}</dc:title><dc:creator>${PRODUCT}</dc:creator></cp:coreProperties>`

/**
 * Sizes count half points, so 18 is 9 points; szCs says the same for scripts such as Arabic. A
 * line of 240 with the rule auto is single spacing.
 */
const STYLES =
  `<w:styles xmlns:w="${WORD}"><w:docDefaults>` +
  `<w:rPrDefault><w:rPr>${FONTS}<w:sz w:val="18"/><w:szCs w:val="18"/>` +
  '<w:lang w:val="en-US" w:bidi="ar-EG"/></w:rPr></w:rPrDefault>' +
  '<w:pPrDefault><w:pPr><w:spacing w:after="0" w:line="240" w:lineRule="auto"/></w:pPr></w:pPrDefault>' +
  '</w:docDefaults>' +
  '<w:style w:type="paragraph" w:default="1" w:styleId="Normal"><w:name w:val="Normal"/></w:style></w:styles>'

/** A number that the word processor fills in. */
const field = (instruction: string) =>
  [
    '<w:fldChar w:fldCharType="begin"/>',
    `<w:instrText xml:space="preserve"> ${instruction} </w:instrText>`,
    '<w:fldChar w:fldCharType="separate"/>',
    '<w:t>1</w:t>',
    '<w:fldChar w:fldCharType="end"/>',
  ]
    .map((content) => `<w:r><w:rPr><w:sz w:val="16"/></w:rPr>${content}</w:r>`)
    .join('')

/**
 * Text and fields alternate, so the second of five pages ends in 2 / 5. Until a program works the
 * fields out, each holds the placeholder 1. Their 16 half points are 8 points.
 */
const footerLine = [
  docxRuns(`${PRODUCT}  |  `, { size: 8, colour: '595959' }, false),
  field('PAGE'),
  docxRuns(' / ', { size: 8 }, false),
  field('NUMPAGES'),
].join('')

const FOOTER = `<w:ftr xmlns:w="${WORD}">${docxParagraph(footerLine, false, 'center')}</w:ftr>`

/**
 * Has to be the last element of the body, and its children keep the order that the format lays
 * down. The footer's id must equal the one in the document's relationships. Margins count
 * twentieths of a point: a footer at 300 stands 15 points from the edge.
 */
const section = (rightToLeft: boolean) =>
  '<w:sectPr><w:footerReference w:type="default" r:id="rIdFooter"/>' +
  `<w:pgSz w:w="${PAGE.width}" w:h="${PAGE.height}" w:code="9"/>` +
  `<w:pgMar ${['top', 'right', 'bottom', 'left'].map((side) => `w:${side}="${PAGE.margin}"`).join(' ')}` +
  ` w:header="360" w:footer="300" w:gutter="0"/>${rightToLeft ? '<w:bidi/>' : ''}</w:sectPr>`

/** The bytes of a Word document on A4, with the pages numbered. */
export function writeWord({ title, body, rightToLeft }: WordDocument) {
  // The keys are paths in the zip, and entries keep this order. Each path must agree with the
  // content types and the relationship targets above.
  const parts = {
    '[Content_Types].xml': CONTENT_TYPES,
    '_rels/.rels': relationships([
      ['rId1', `${OFFICE}/officeDocument`, 'word/document.xml'],
      ['rId2', `${PACKAGE}/relationships/metadata/core-properties`, 'docProps/core.xml'],
    ]),
    'docProps/core.xml': coreProperties(title),
    'word/_rels/document.xml.rels': relationships([
      ['rIdStyles', `${OFFICE}/styles`, 'styles.xml'],
      ['rIdFooter', `${OFFICE}/footer`, 'footer1.xml'],
    ]),
    'word/document.xml': `<w:document xmlns:w="${WORD}" xmlns:r="${OFFICE}"><w:body>${body}${section(rightToLeft)}</w:body></w:document>`,
    'word/styles.xml': STYLES,
    'word/footer1.xml': FOOTER,
  }
  // The XML declaration has to be the very first thing in a part, so it is put on here, once for
  // all, and no constant above carries one. The bytes are UTF-8, as it says.
  const declared = Object.entries(parts).map(([name, xml]) => [
    name,
    strToU8(`<?xml version="1.0" encoding="UTF-8" standalone="yes"?>\n${xml}`),
  ])
  // The cast is needed because the mapped entries are typed as loose arrays, not as pairs of name
  // and bytes. Zipping is synchronous and holds the thread until it is done.
  return zipSync(Object.fromEntries(declared) as Record<string, Uint8Array>, { level: 6 })
}
