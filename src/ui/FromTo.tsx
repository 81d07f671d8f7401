import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'

interface FromToProps {
  from: ReactNode
  to?: ReactNode
}

/** What goes over to what, in the direction of reading. */
export function FromTo({ from, to }: FromToProps) {
  const { i18n } = useTranslation()
  return (
    <span dir={i18n.dir()}>
      <bdi>{from}</bdi>
      {to && (
        <>
          {i18n.dir() === 'rtl' ? ' ← ' : ' → '}
          <bdi>{to}</bdi>
        </>
      )}
    </span>
  )
}
