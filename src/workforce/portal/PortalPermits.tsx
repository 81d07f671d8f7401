/*
 * Lists the permits it is given, in the order given, each with its type, status, area and period.
 * Where a permit has to be acknowledged, a note below it names the workers and says of each
 * whether he has done so. It only displays: nothing here filters the permits or records an
 * acknowledgement.
 */
import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import { formatShortDate } from '@/core/formatShortDate'
import type { PortalOverview } from '@/core/portalService'
import { Card } from '@/ui/Card'
import { DotLine } from '@/ui/DotLine'
import { FromTo } from '@/ui/FromTo'
import { Line, Lines } from '@/ui/Lines'
import { Note } from '@/ui/Note'
import styles from './portal.module.css'

/** The company's live permits, and who of its workers has read them. */
export function PortalPermits({ permits }: { permits: PortalOverview['permits'] }) {
  const { t, i18n } = useTranslation(['portal', 'permits'])
  // Both ends of the period go through this, so a permit shows its days but not its hours.
  const date = (at: string) => formatShortDate(at, i18n.language)
  // The permit number is the row's key and so has to be unique in the list. The note needs both
  // conditions: without ackRequired there is nothing to confirm, and without workers only its
  // heading would remain. Two workers of whom one has read the permit give two names, each with
  // its own wording in brackets.
  return (
    <Card title={t('permits.title')}>
      <div className={styles.parts}>
        {permits.length === 0 && <Note>{t('permits.none')}</Note>}
        <Lines>
          {permits.map(
            ({ permitNumber, permitType, status, area, validFrom, validTo, ackRequired, workers }) => (
              <Line key={permitNumber}>
                <DotLine>
                  <strong>{permitNumber}</strong>
                  {codeText('permits', 'type', permitType)}
                  {codeText('permits', 'status', status)}
                  {area && <bdi>{area}</bdi>}
                  <FromTo from={date(validFrom)} to={date(validTo)} />
                </DotLine>
                {ackRequired && workers.length > 0 && (
                  <Note>
                    {t('permits.acknowledgement')}:{' '}
                    {workers
                      .map(
                        ({ fullName, acknowledged }) =>
                          `${fullName} (${t(acknowledged ? 'permits.acknowledged' : 'permits.notYet')})`,
                      )
                      .join('، ')}
                  </Note>
                )}
              </Line>
            ),
          )}
        </Lines>
      </div>
    </Card>
  )
}
