/*
 * Turns a warning into one text: its code picks the translation and its other fields fill the
 * placeholders. The language is read from i18next at the time of the call and not through a hook,
 * so a text that is kept does not follow a later switch.
 */
import i18next from 'i18next'
import { apart } from '@/core/apart'
import { codeText } from '@/core/codeText'
import { formatMoment } from '@/core/formatMoment'
import { formatShortDate } from '@/core/formatShortDate'
import { textIn } from '@/core/translations'
import type { PermitWarning } from './permitRecords'

const fieldText = (field: string) =>
  field === 'workers' ? i18next.t('permits:field.workers') : codeText('permits', 'details', field)

/** What must not be overlooked on a permit, in the reader's language. */
export function warningText(warning: PermitWarning): string {
  const { code, name = '', number = '', names = [], fields = [], planned, stated, day, at } = warning
  const { language } = i18next
  // The key is put together at run time; the cast to one known key only satisfies the type
  // checker. A warning without a day takes its date from the moment in "at".
  return i18next.t(`permits:warnings.${code}` as 'permits:warnings.NOT_NAMED', {
    name: apart(name),
    number: apart(number),
    names: names.map(apart).join('، '),
    fields: fields.map(fieldText).join(' · '),
    planned,
    stated,
    date: day ? formatShortDate(day, language) : formatMoment(at, language),
    text: textIn(language, warning.textEn, warning.textAr),
    now: textIn(language, warning.nowEn, warning.nowAr),
  })
}
