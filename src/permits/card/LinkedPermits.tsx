import { useTranslation } from 'react-i18next'
import { textIn } from '@/core/translations'
import { Emphasis } from '@/ui/Emphasis'
import { Fold } from '@/ui/Fold'
import type { Permit } from '../permitRecords'

/** The permits above and below this one, and the change requests that its answers call for. */
export function LinkedPermits({ permit }: { permit: Permit }) {
  const { t, i18n } = useTranslation('permits')
  const { parent, children } = permit.links
  const changes = permit.checks.filter(
    ({ requiresLink, answer }) => requiresLink === 'MOC' && answer === 'YES',
  )
  if (!parent && children.length === 0 && changes.length === 0) return null
  return (
    <Fold title={t('links.title')} startsOpen={changes.some(({ linkedId }) => !linkedId)}>
      {parent && (
        <p>{t('links.parent', { number: parent.permitNumber, status: t(`status.${parent.status}`) })}</p>
      )}
      {children.length > 0 && (
        <p>
          {t('links.children')}:{' '}
          {children
            .map(
              ({ permitNumber, permitType, status }) =>
                `${permitNumber} (${t(`type.${permitType}`)} · ${t(`status.${status}`)})`,
            )
            .join('، ')}
        </p>
      )}
      {changes.map((check) => (
        <div key={check.id}>
          {textIn(i18n.language, check.textEn, check.textAr)}:{' '}
          {check.linkedLabel ? (
            <strong>{check.linkedLabel}</strong>
          ) : (
            <Emphasis tone="warning">{t('links.mocMissing')}</Emphasis>
          )}
        </div>
      ))}
    </Fold>
  )
}
