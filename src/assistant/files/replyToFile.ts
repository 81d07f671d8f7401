/*
 * Answers a dropped file with a first reply made on the device. The size is checked before the
 * file is read, then analyzeFile finds its kind, and only then is it asked whether AI is
 * available. A table is described column by column either way; other kinds get an offer to analyse
 * them, or a reply that AI is needed. The flag analyzeFile and the consent note travel together in
 * each reply that offers to send the file.
 */
import i18next from 'i18next'
import { apart } from '@/core/apart'
import { isArabic } from '@/core/translations'
import { aiSettingsLink, isAiAvailable, needsAiReply } from '../ai/aiAvailability'
import type { AssistantReply } from '../reply'
import { analyzeFile, MAX_FILE_BYTES, type FileAnalysisResult } from './fileAnalysis'
import type { ColumnProfile } from './profileTable'

/**
 * With null for the language, each call uses the one set at that time, as write does for its
 * digits.
 */
const t = i18next.getFixedT(null, 'assistant')

const write = (value: number) =>
  value.toLocaleString(isArabic(i18next.language) ? 'ar-EG' : 'en-US', { maximumFractionDigits: 2 })

function describeColumn(column: ColumnProfile) {
  const { kind, name } = column
  const filled = write(column.filled)
  if (kind === 'number') {
    const { sum, min, max, mean } = column
    const figures = { sum: write(sum), min: write(min), max: write(max), mean: write(mean) }
    return t('colNumber', { name, filled, ...figures })
  }
  if (kind === 'date') return t('colDate', { name, filled, from: apart(column.from), to: apart(column.to) })
  const top = column.top.map(({ value, count }) => `${value} (${write(count)})`).join('، ')
  return t('colText', { name, filled, distinct: write(column.distinct), top })
}

const offer = (lead: string): AssistantReply => ({
  text: `${lead}\n${t('analyzeOffer')}`,
  analyzeFile: true,
  note: t('analyzeConsent'),
})

function tableReply(
  { fileName, headers, rows, columns, preview }: Extract<FileAnalysisResult, { type: 'table' }>,
  hasAi: boolean,
): AssistantReply {
  // Without AI the figures still appear, and a link to the settings takes the place of the offer.
  return {
    text: t('tableIntro', { file: fileName, rows: write(rows), cols: write(headers.length) }),
    bullets: columns.map(describeColumn),
    table: { headers, rows: preview },
    ...(hasAi ? { analyzeFile: true, note: t('analyzeConsent') } : { links: [aiSettingsLink()] }),
  }
}

const isWord = ({ name, type }: File) => type.includes('word') || /\.docx$/i.test(name)
const isText = ({ name, type }: File) => type.startsWith('text/') || /\.(txt|md)$/i.test(name)

/** Says at once what a file is and, for a table, what stands in it. Nothing of it leaves the device. */
export async function replyToFile(file: File): Promise<AssistantReply> {
  if (file.size > MAX_FILE_BYTES) return { text: t('fileTooLarge') }
  // A file that cannot be read becomes null here, so the user gets an error text and replyToFile
  // does not reject.
  const analysis = await analyzeFile(file).catch(() => null)
  if (!analysis) return { text: t('fileError') }
  const hasAi = await isAiAvailable()
  if (analysis.type === 'table') return tableReply(analysis, hasAi)

  const about = { file: analysis.fileName, size: write(analysis.sizeKb) }
  if (analysis.type === 'image') {
    const lead = t('imageIntro', { ...about, width: write(analysis.width), height: write(analysis.height) })
    // The picture is added after the spread, so it is shown with or without AI.
    return { ...(hasAi ? offer(lead) : await needsAiReply(lead)), image: analysis.url }
  }
  if (hasAi && file.type === 'application/pdf') return offer(t('pdfIntro', about))
  if (hasAi && (isWord(file) || isText(file))) return offer(t('agent.fileIntro', about))
  // Reached by kinds that are not offered, and by PDF, Word and text files when there is no AI.
  return needsAiReply(t(isWord(file) ? 'fileWord' : 'fileOther', about))
}
