/*
 * Shows the stored AI keys in a table and lets people test or deactivate the active ones. The rows
 * come from the parent, which is asked through `onChanged` to load them again after a
 * deactivation. Connection tests have their own state in `useConnectionTests` and report below the
 * table, so they leave the rows untouched.
 */
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { formatShortDate } from '@/core/formatShortDate'
import { useAction } from '@/core/useAction'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Card } from '@/ui/Card'
import { StatusBadge } from '@/ui/StatusBadge'
import { Table, type TableColumn } from '@/ui/Table'
import { AI_PROVIDER_LABELS } from '../aiProviders'
import { aiProviderService, type AiProviderConfiguration } from '../aiProviderService'
import styles from './settings.module.css'
import { useConnectionTests } from './useConnectionTests'

interface ConfiguredKeysCardProps {
  configurations: AiProviderConfiguration[]
  isLoading: boolean
  onChanged: () => Promise<void>
}

export function ConfiguredKeysCard({ configurations, isLoading, onChanged }: ConfiguredKeysCardProps) {
  const { t, i18n } = useTranslation('settings', { keyPrefix: 'aiProvider' })
  const isOwner = useAuth().profile?.isOwner ?? false
  const tests = useConnectionTests()
  const { run, busy } = useAction()
  // The row's id is the busy key, so the button of that row alone shows as loading. Testing is
  // tracked apart from this in `tests.tested`, and the two buttons of a row do not light up
  // together.
  const deactivate = (id: string) =>
    run(id, () => aiProviderService.deactivate(id), { done: () => onChanged() })

  // Built on each render, because the cells depend on the language, on ownership and on what is
  // running.
  const columns: TableColumn<AiProviderConfiguration>[] = [
    {
      key: 'scope',
      header: t('addKey.scope'),
      render: ({ scope }) => <StatusBadge status={scope}>{t(`scope.${scope}`)}</StatusBadge>,
    },
    {
      key: 'provider',
      onPhone: 'line',
      header: t('addKey.provider'),
      // A provider without a label shows its raw value instead of an empty cell.
      render: ({ provider }) => AI_PROVIDER_LABELS[provider] ?? provider,
    },
    {
      key: 'model',
      onPhone: 'field',
      header: t('addKey.model'),
      // The address keeps its left-to-right order even where the page is set from right to left.
      render: ({ model, endpointUrl }) => (
        <>
          {model}
          {endpointUrl && (
            <span dir="ltr" className={styles.endpoint}>
              {endpointUrl}
            </span>
          )}
        </>
      ),
    },
    {
      key: 'key',
      onPhone: 'field',
      header: t('keys.key'),
      // The row carries a hint, not the key. The dots are fixed and say nothing about its length.
      render: ({ keyDisplayHint }) => `••••${keyDisplayHint}`,
    },
    {
      key: 'status',
      onPhone: 'state',
      header: t('keys.status'),
      render: ({ status }) => <StatusBadge status={status}>{t(`keys.${status}`)}</StatusBadge>,
    },
    {
      key: 'created',
      onPhone: 'line',
      header: t('keys.created'),
      render: ({ createdAt }) => formatShortDate(createdAt, i18n.language),
    },
    {
      key: 'actions',
      onPhone: 'field',
      header: '',
      // A key that is not active gets an empty cell, as React draws nothing for false. Testing is
      // open to whoever sees the row, while deactivating an ORGANIZATION key takes the owner:
      // somebody else gets one button on such a row and two on a PERSONAL one.
      render: ({ id, status, scope, provider }) =>
        status === 'active' && (
          <ButtonRow areApart>
            <Button
              size="sm"
              variant="ghost"
              loading={tests.tested === id}
              onClick={() => tests.start(id, provider)}
            >
              {t('keys.test')}
            </Button>
            {(scope === 'PERSONAL' || isOwner) && (
              <Button size="sm" variant="danger" loading={busy === id} onClick={() => deactivate(id)}>
                {t('keys.deactivate')}
              </Button>
            )}
          </ButtonRow>
        ),
    },
  ]

  // The results are keyed by provider, not by the id of the tested key, so the list needs to hold
  // at most one result for a provider. Two for the same one would give React duplicate keys.
  return (
    <Card title={t('keys.title')}>
      <Table
        columns={columns}
        data={configurations}
        getRowId={({ id }) => id}
        loading={isLoading}
        emptyMessage={t('keys.empty')}
      />
      {tests.results.map(({ provider, isWorking, text }) => (
        <p key={provider} role="status" className={isWorking ? styles.success : styles.failure}>
          <strong>{AI_PROVIDER_LABELS[provider] ?? provider}:</strong> {text}
        </p>
      ))}
    </Card>
  )
}
