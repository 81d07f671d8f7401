import { useTranslation } from 'react-i18next'
import { Note } from '@/ui/Note'
import type { GovernedParameter } from '@/limits/governedParameters'
import { useLimitTexts } from '@/limits/useLimitTexts'

/** What the law or standard asks for, to compare with. */
export function BaselineLine({ parameter }: { parameter: GovernedParameter }) {
  const { t } = useTranslation('policies')
  const { source, withUnit } = useLimitTexts(parameter)
  return <Note>{t('document.baselineIs', { value: withUnit(parameter.baseline), source })}</Note>
}
