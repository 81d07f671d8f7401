import { useTranslation } from 'react-i18next'
import type { WorkType } from './workTypes'

/** "Suggested from the work steps: Hot work." */
export function SuggestedTypes({ types }: { types: readonly WorkType[] }) {
  const { t } = useTranslation('methodStatements')
  return t('form.workTypesSuggested', { list: types.map((type) => t(`form.workType.${type}`)).join('، ') })
}
