/*
 * Renders the one extra text field that a Google or a Cloudflare key calls for, and nothing for
 * the other providers. The caller owns the value: name, value and change handler come in through
 * `field`, and both variants spread the same ones, so they fill the same entry.
 */
import { useTranslation } from 'react-i18next'
import { TextField, type TextFieldProps } from '@/ui/TextField'
import type { AiProvider } from '../aiProviders'

const GEMINI_EXAMPLE =
  'https://generativelanguage.googleapis.com/v1beta/models/gemini-3.8-flash:generateContent'

interface EndpointFieldProps {
  provider: AiProvider
  field: Pick<TextFieldProps, 'name' | 'value' | 'onChange'>
}

/** What two of the providers want to know besides the key. */
export function EndpointField({ provider, field }: EndpointFieldProps) {
  const { t } = useTranslation('settings', { keyPrefix: 'aiProvider.addKey' })
  if (provider === 'GOOGLE') {
    return (
      <TextField
        {...field}
        label={t('endpoint')}
        placeholder={GEMINI_EXAMPLE}
        helperText={t('endpointHelp')}
      />
    )
  }
  // Only this variant is marked as required; the Google one may stay empty.
  if (provider === 'CLOUDFLARE') {
    return (
      <TextField
        {...field}
        label={t('account')}
        placeholder="0123456789abcdef0123456789abcdef"
        helperText={t('accountHelp')}
        required
      />
    )
  }
  return null
}
