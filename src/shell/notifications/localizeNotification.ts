import i18next from 'i18next'
import { apart } from '@/core/apart'
import { reasonText } from '@/core/reasonText'
import { isArabic, textIn } from '@/core/translations'
import type { AppNotification } from './notificationService'

/** Looks up a text of the `shell` namespace; the keys are built from codes that the backend sends. */
export type Translate = (key: string, values: Record<string, unknown>) => string

const textOf = (value: unknown) => (value === null || value === undefined ? '' : String(value))

const joined = (list: unknown) => (Array.isArray(list) ? list.join('؛ ') : '')

/** Handed over as they are, for the few types whose texts name them. */
const PASSED_ON = ['version', 'summaryEn', 'summaryAr', 'areas', 'approvals', 'permits']

/** What to show of a notification in the interface language: its type's texts, or else the backend's own. */
export function localizeNotification(
  { type, title, body, data }: Pick<AppNotification, 'type' | 'title' | 'body' | 'data'>,
  translate: Translate,
): { title: string; body: string } {
  const find = (key: string, values: object = {}) => translate(key, { ...values, defaultValue: '' })
  const base = `notifications.types.${type}`
  if (!find(`${base}.title`)) return { title, body }

  const label = (group: string, code: unknown) => {
    const value = textOf(code)
    return value && (find(`notifications.${group}.${value}`) || value)
  }
  const subject = textIn(i18next.language, textOf(data.subject), textOf(data.subjectAr))
  const values = {
    ...Object.fromEntries(PASSED_ON.map((name) => [name, textOf(data[name])])),
    subject: apart(subject),
    // No line ends within a date.
    date: apart((textOf(data.dueDate) || textOf(data.expiresAt)).replaceAll('-', '-\u2060')),
    count: Math.abs(Number(data.daysRemaining)) || 0,
    status: label('assetStatus', textOf(data.status) || data.assetStatus),
    defects: apart(textIn(i18next.language, joined(data.defects), joined(data.defectsAr))),
    certificate: apart(reasonText(textOf(data.certificateType) || textOf(data.credential))),
    result: label('calibrationResult', data.result),
    recordType: label('recordType', data.recordType),
    // In Arabic "LEL 14 %" would lose its sign to the words before it.
    reason: reasonText(textOf(data.reason)).split(' · ').map(apart).join(' · '),
    requiredAction: label('requiredAction', data.requiredAction),
  }
  const notice = textOf(data.noticeType)
  const isToldBody = subject !== '' || type === 'RECORD_SHARED'
  // A reason that nobody gave leaves no sign behind the subject.
  const told = isToldBody && find(`${base}.body`, values).replace(/\s*[·:]?\s*$/, '')
  return {
    title: (notice && find(`${base}.title_${notice}`, values)) || find(`${base}.title`, values),
    // The sentence runs as its language does, also when it begins with a name in the other one.
    body: (told && `${isArabic(i18next.language) ? '\u200f' : '\u200e'}${told}`) || body,
  }
}
