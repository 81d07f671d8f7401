import { useTranslation } from 'react-i18next'

interface FromToProps {
  from: string
  to?: string | null
}

/** What goes over to what, in the direction of reading. */
export function FromTo({ from, to }: FromToProps) {
  const { t, i18n } = useTranslation('dashboard')
  return (
    <span dir={i18n.dir()}>
      <bdi>{from}</bdi>
      {to && (
        <>
          {` ${t('sec.arrow')} `}
          <bdi>{to}</bdi>
        </>
      )}
    </span>
  )
}
