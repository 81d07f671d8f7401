/*
 * Lists the policy documents, each with the number of its rules, and leads on to uploading a new
 * one or opening one of them. It loads nothing itself: the parent passes both lists, which are
 * joined here by referenceId, and the buttons only change the route.
 */
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { TranslatedText } from '@/core/TranslatedText'
import { Button } from '@/ui/Button'
import { Card } from '@/ui/Card'
import { Note } from '@/ui/Note'
import { DocumentKind } from '../document/DocumentKind'
import styles from '../entries.module.css'
import type { PolicyRule } from '@/limits/policyRule'
import type { PolicyDocument } from '@/limits/policyService'

interface DocumentsCardProps {
  documents: readonly PolicyDocument[]
  /**
   * May hold rules of any document; those whose referenceId matches none of the listed documents
   * are not counted anywhere.
   */
  rules: readonly PolicyRule[]
}

/**
 * Each title carries the document's id as its DOM id, and the Open button refers to it by
 * aria-describedby. Without that, a screen reader would announce a row of equal buttons.
 */
export function DocumentsCard({ documents, rules }: DocumentsCardProps) {
  const { t } = useTranslation('policies')
  const navigate = useNavigate()
  // Counts whatever rules are passed, without a look at their status. Two rules for one document
  // and one for another give 2 and 1, and a document without rules gets 0.
  const countRules = (id: string) => rules.filter(({ referenceId }) => referenceId === id).length
  return (
    <Card title={t('documents.title')}>
      <div className={styles.stack}>
        <Button onClick={() => navigate('/references/new')}>{t('documents.upload')}</Button>
        {documents.length === 0 && <Note>{t('documents.empty')}</Note>}
        <ul className={styles.entries}>
          {documents.map((document) => (
            <li key={document.id} className={styles.entry}>
              <div className={styles.line}>
                <div>
                  <strong id={document.id}>
                    <TranslatedText text={document.title} />
                  </strong>
                  <div className={styles.detail}>
                    <DocumentKind document={document} /> ·{' '}
                    {t('documents.ruleCount', { count: countRules(document.id) })}
                  </div>
                </div>
                <Button
                  variant="ghost"
                  className={styles.end}
                  aria-describedby={document.id}
                  onClick={() => navigate(`/policies/${document.id}`)}
                >
                  {t('documents.open')}
                </Button>
              </div>
            </li>
          ))}
        </ul>
      </div>
    </Card>
  )
}
