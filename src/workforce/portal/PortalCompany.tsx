/*
 * Shows a contractor's own standing and, in a second card, the actions still open. The eligibility
 * issues are split in two: a restriction to certain permit types is a warning, whatever else is
 * listed is an obstacle that blocks the company. The notices, the status and the prequalification
 * all come from the one overview passed in; the component keeps no state.
 */
import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import { formatShortDate } from '@/core/formatShortDate'
import type { PortalOverview } from '@/core/portalService'
import { Card } from '@/ui/Card'
import { DotLine } from '@/ui/DotLine'
import { Facts } from '@/ui/Facts'
import { Note } from '@/ui/Note'
import { Notice } from '@/ui/Notice'
import { StatusBadge } from '@/ui/StatusBadge'
import { ContractorIssues } from '../contractors/ContractorIssues'
import styles from './portal.module.css'

/** Whether the company may work today, and what it has to do. */
export function PortalCompany({ overview }: { overview: PortalOverview }) {
  // The status and the permit types have their texts in the registers and permits namespaces, so
  // these are requested along with the portal's own.
  const { t, i18n } = useTranslation(['portal', 'registers', 'permits'])
  const { contractor, prequalification, eligibilityIssues, outstandingActions } = overview
  // A restricted company may still do some work, so that code is kept out of the obstacles.
  // Comparing the two lengths later tells whether it was there: with a restriction and an expired
  // insurance there are 2 issues and 1 obstacle, so both the blocking notice and the warning
  // appear.
  const obstacles = eligibilityIssues.filter(({ code }) => code !== 'CONTRACTOR_RESTRICTED')
  // Takes null as well, since an outstanding action need not have an expiry date.
  const date = (day: string | null) => formatShortDate(day, i18n.language)
  // The success notice needs an empty list of issues, not merely an empty list of obstacles, so a
  // restricted company does not see it. Despite the field's name, restrictedPermitTypes is shown
  // as the types the company may do. Actions carry no id here, so their key joins the code, kind,
  // name and credential.
  return (
    <>
      <Card title={<bdi>{contractor.name}</bdi>}>
        <div className={styles.parts}>
          {obstacles.length > 0 && (
            <Notice tone="danger" title={t('blocked')}>
              <ContractorIssues issues={obstacles} />
            </Notice>
          )}
          {eligibilityIssues.length === 0 && <Notice tone="success" title={t('notBlocked')} />}
          {obstacles.length < eligibilityIssues.length && (
            <Notice
              tone="warning"
              title={t('registers:contractors.allowedTypes', {
                list: contractor.restrictedPermitTypes
                  .map((type) => codeText('permits', 'type', type))
                  .join('، '),
              })}
            />
          )}
          <Facts
            facts={[
              [
                t('status'),
                <StatusBadge key="status" status={contractor.status}>
                  {codeText('registers', 'contractors.statuses', contractor.status)}
                </StatusBadge>,
              ],
              [
                t('prequalification'),
                prequalification ? (
                  <DotLine>
                    {codeText('portal', 'prequalStatuses', prequalification.status)}
                    {prequalification.validUntil &&
                      t('validUntil', { date: date(prequalification.validUntil) })}
                    {prequalification.decisionNote}
                  </DotLine>
                ) : (
                  t('none')
                ),
              ],
            ]}
          />
        </div>
      </Card>
      <Card title={t('actions.title')}>
        <div className={styles.parts}>
          {outstandingActions.length === 0 && <Note>{t('actions.none')}</Note>}
          <ul>
            {outstandingActions.map(({ code, kind, name, credential, expiresAt }) => (
              <li key={[code, kind, name, credential].join()}>
                {t(`actions.${code}` as 'actions.CREDENTIAL_EXPIRED', {
                  kind: kind ? codeText('registers', 'contractors.docs.kinds', kind) : '',
                  name,
                  credential,
                  date: date(expiresAt),
                })}
              </li>
            ))}
          </ul>
        </div>
      </Card>
    </>
  )
}
