/*
 * Heads the page of a policy document with its kind and status, a warning where it is not in
 * force, and ways to the reference and back to the list. hasEnded is shared with the page, which
 * hides its forms by the same test.
 */
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import type { ReferenceRecord } from '@/references/referenceLibraryService'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Card } from '@/ui/Card'
import { DocumentKind } from './DocumentKind'
import styles from '../entries.module.css'

/** No rule can be taken from it any more. */
export const hasEnded = ({ status }: Pick<ReferenceRecord, 'status'>) =>
  !['DRAFT', 'UNDER_REVIEW', 'APPROVED_ACTIVE'].includes(status)

export function DocumentCard({ document }: { document: ReferenceRecord }) {
  const { t } = useTranslation('policies')
  const navigate = useNavigate()
  // APPROVED_ACTIVE gives no warning, DRAFT and UNDER_REVIEW say that approval is still to come,
  // and another status counts as ended, including one added later.
  return (
    <Card>
      <div className={styles.stack}>
        <div className={styles.line}>
          <DocumentKind document={document} />
        </div>
        {document.status !== 'APPROVED_ACTIVE' && (
          <div className={styles.warning}>
            {t(hasEnded(document) ? 'document.hasEnded' : 'document.notApprovedYet')}
          </div>
        )}
        <ButtonRow>
          <Button variant="ghost" onClick={() => navigate(`/references/${document.id}`)}>
            {t('document.openReference')}
          </Button>
          <Button variant="ghost" onClick={() => navigate('/policies')}>
            {t('document.back')}
          </Button>
        </ButtonRow>
      </div>
    </Card>
  )
}
