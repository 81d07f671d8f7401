import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import { TranslatedText } from '@/core/TranslatedText'
import type { useAction } from '@/core/useAction'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Stack } from '@/ui/Stack'
import { Card } from '@/ui/Card'
import { Line, Lines } from '@/ui/Lines'
import { Note } from '@/ui/Note'
import { StatusBadge } from '@/ui/StatusBadge'
import { complianceBadgeStatus, type ComplianceSection } from '../complianceRegisters'
import { type ComplianceRecord, complianceRepository } from '../complianceRepository'
import type { Choices } from './ComplianceInput'
import { ExceptionDecision } from './ExceptionDecision'
import { RecordForm } from './RecordForm'
import { RecordSummary } from './RecordSummary'

interface RegisterCardProps extends Choices {
  section: ComplianceSection
  records: ComplianceRecord[]
  action: ReturnType<typeof useAction>
  onChanged: () => Promise<unknown>
  /** Says what was done. */
  onDone: (done: string) => void
}

/** A register: its records, and the form of one. */
export function RegisterCard(props: RegisterCardProps) {
  const { section, records, action, onChanged, onDone, ...choices } = props
  const { t } = useTranslation(['compliance', 'common'])
  const [edited, setEdited] = useState<Partial<ComplianceRecord> | null>(null)
  const isChangeable = (state: string) =>
    section.id === 'exceptions' ? state === 'PROPOSED' : state !== 'CLOSED'

  return (
    <Card title={t(`tabs.${section.id}`)} note={t(`hints.${section.id}`)}>
      <Stack>
        {!edited && (
          <ButtonRow>
            <Button onClick={() => setEdited({})}>{t('add')}</Button>
            {section.id === 'register' && (
              <Button
                variant="ghost"
                loading={action.busy === 'seed'}
                onClick={() =>
                  void action.run('seed', () => complianceRepository.seedNis2(), {
                    failed: t('saveError'),
                    done: () => {
                      onDone(t('seeded'))
                      return onChanged()
                    },
                  })
                }
              >
                {t('seedNis2')}
              </Button>
            )}
          </ButtonRow>
        )}
        {edited && (
          <RecordForm
            key={edited.id}
            section={section}
            record={edited}
            {...choices}
            action={action}
            onClose={() => setEdited(null)}
            onEvidence={onChanged}
            onSaved={() => {
              onDone(t('common:saved'))
              return onChanged()
            }}
          />
        )}
        {records.length === 0 && <Note>{t('none')}</Note>}
        <Lines>
          {records.map((record) => {
            const state = String(record[section.badge])
            return (
              <Line
                key={record.id}
                name={section.title(record)}
                end={
                  <>
                    <StatusBadge status={complianceBadgeStatus(state)}>
                      {codeText('compliance', `options.${section.badge}`, state)}
                    </StatusBadge>
                    {isChangeable(state) && (
                      <Button size="sm" variant="ghost" onClick={() => setEdited(record)}>
                        {t('common:edit')}
                      </Button>
                    )}
                  </>
                }
              >
                <Stack>
                  <div>
                    <strong>
                      <TranslatedText text={section.title(record)} />
                    </strong>
                    <RecordSummary register={section.id} record={record} />
                  </div>
                  {section.id === 'exceptions' && (
                    <ExceptionDecision exception={record} action={action} onChanged={onChanged} />
                  )}
                </Stack>
              </Line>
            )
          })}
        </Lines>
      </Stack>
    </Card>
  )
}
