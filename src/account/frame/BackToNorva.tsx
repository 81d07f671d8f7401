import { useTranslation } from 'react-i18next'

/** Leads to the maker's web site, when the build knows its address. */
export function BackToNorva({ className }: { className?: string }) {
  const { t } = useTranslation('auth')
  const site: string | undefined = import.meta.env.VITE_NORVA_SITE
  if (!site) return null
  return (
    <a href={site} className={className}>
      {t('authHeader.backToNorva')}
    </a>
  )
}
