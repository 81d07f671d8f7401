/*
 * Offers the prequalification questionnaire behind a start button and sends the answers through
 * the page's send function. The answers stay inside the questionnaire until it is submitted; this
 * component only knows whether it is open.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { PrequalificationQuestion } from '@/registers/hseRegistersService'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Card } from '@/ui/Card'
import { Note } from '@/ui/Note'
import type { Send } from '../ContractorPortalPage'
import { Questionnaire } from '../contractors/Questionnaire'
import styles from './portal.module.css'

interface PortalQuestionnaireProps {
  questions: PrequalificationQuestion[]
  /**
   * The questionnaire counts as sending just while this is PREQUALIFICATION.
   */
  busy: string | null
  send: Send
}

export function PortalQuestionnaire({ questions, busy, send }: PortalQuestionnaireProps) {
  const { t } = useTranslation('portal')
  // Cancelling takes the questionnaire off the page, so its unsent answers are not kept for the
  // next time.
  const [isOpen, setOpen] = useState(false)
  return (
    <Card title={t('prequalification')}>
      <div className={styles.parts}>
        {isOpen ? (
          <Questionnaire
            questions={questions}
            submitLabel={t('submit')}
            isSending={busy === 'PREQUALIFICATION'}
            onSubmit={async (answers) => {
              // Closing waits for a true result. After a failed sending the questionnaire stays
              // mounted, so its answers are not lost and can be submitted again.
              if (await send('PREQUALIFICATION', { answers })) setOpen(false)
            }}
            onCancel={() => setOpen(false)}
          />
        ) : (
          <>
            <Note>{t('questionnaire.intro')}</Note>
            <ButtonRow>
              <Button variant="ghost" onClick={() => setOpen(true)}>
                {t('questionnaire.start')}
              </Button>
            </ButtonRow>
          </>
        )}
      </div>
    </Card>
  )
}
