import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { ErrorMessage } from '@/core/ErrorMessage'
import { isOwnerOrAdmin } from '@/core/roles'
import { useAction } from '@/core/useAction'
import { useFocusedRecord } from '@/core/useFocusedRecord'
import { useLoaded } from '@/core/useLoaded'
import { registersRepository, type Client } from '@/registers/registersRepository'
import { Button } from '@/ui/Button'
import { Card } from '@/ui/Card'
import { Note } from '@/ui/Note'
import { NotLoaded } from '@/ui/NotLoaded'
import { PageLayout } from '@/ui/PageLayout'
import { TextField } from '@/ui/TextField'
import { ClientEditor } from './clients/ClientEditor'
import { ClientEntry } from './clients/ClientEntry'
import styles from './places/places.module.css'

const speaksOf = (client: Client, text: string) =>
  [client.name, client.contactName, client.phone, client.email].some((one) =>
    one?.toLowerCase().includes(text),
  )

/** For whom the organisation works. */
export function ClientsPage() {
  const { t } = useTranslation('registers')
  const canManage = isOwnerOrAdmin(useAuth().profile)
  const list = useLoaded(() => registersRepository.listClients())
  const action = useAction()
  const [search, setSearch] = useState('')
  const focusedId = useFocusedRecord()
  const [openId, setOpenId] = useState(focusedId)
  const [edited, setEdited] = useState<Partial<Client> | null>(null)

  const clients = list.value ?? []
  const found = clients.filter((client) => speaksOf(client, search.trim().toLowerCase()))
  const totals = {
    total: clients.filter(({ status }) => status === 'ACTIVE').length,
    projects: clients.reduce((sum, client) => sum + client.projects.length, 0),
  }

  return (
    <PageLayout wide title={t('clients.title')} subtitle={t('clients.subtitle')}>
      <ErrorMessage>{action.error || list.failure}</ErrorMessage>
      <Card>
        <TextField
          name="search"
          type="search"
          label={t('search')}
          value={search}
          onChange={({ target }) => setSearch(target.value)}
        />
        <p className={styles.hint}>{t('clients.totals', totals)}</p>
        {edited ? (
          <ClientEditor
            key={edited.id}
            client={edited}
            action={action}
            onSaved={list.reload}
            onClose={() => setEdited(null)}
          />
        ) : (
          canManage && <Button onClick={() => setEdited({})}>{t('clients.add')}</Button>
        )}
      </Card>
      <Card>
        {list.failure && !list.value ? (
          <NotLoaded onTryAgain={list.reload}>{t('loadError')}</NotLoaded>
        ) : (
          found.length === 0 && <Note>{t('clients.none')}</Note>
        )}
        {found.map((client) => (
          <ClientEntry
            key={client.id}
            client={client}
            isFocused={client.id === focusedId}
            isOpen={client.id === openId}
            onToggle={() => setOpenId(client.id === openId ? null : client.id)}
            canManage={canManage}
            onEdit={() => setEdited(client)}
            onStatus={(status) =>
              action.run(client.id, () => registersRepository.saveClient(client.id, { status }), {
                failed: t('saveError'),
                done: list.reload,
              })
            }
          />
        ))}
      </Card>
    </PageLayout>
  )
}
