/*
 * Collects a worker's five text fields and hands them to onSend exactly as typed; only the check
 * on the name, which needs three characters without outer blanks, trims anything. If onSend
 * resolves to true, closeSent closes the form through onClose and scrolls to what then stands last
 * in its place. Otherwise the form stays open with its values, ready for another try.
 */
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { FormGrid } from '@/ui/FormGrid'
import { TextField } from '@/ui/TextField'
import { useFields } from '@/ui/useFields'
import { closeSent } from './closeSent'

interface WorkerFormProps {
  isSending: boolean
  onSend: (fields: Record<string, string>) => Promise<boolean>
  onClose: () => void
}

const NOBODY = { fullName: '', jobTitle: '', workerCode: '', phone: '', nationalId: '' }

export function WorkerForm({ isSending, onSend, onClose }: WorkerFormProps) {
  const { t } = useTranslation(['portal', 'common'])
  const { values, field } = useFields(NOBODY, 'worker-')
  // The click handler takes the row from currentTarget at once, since React clears currentTarget
  // when the handler returns, long before this await does.
  const handleSend = async (sending: Element) => {
    if (await onSend(values)) closeSent(sending, onClose)
  }
  return (
    <>
      <FormGrid columns={3}>
        <TextField {...field('fullName')} label={t('workers.fullName')} required />
        <TextField {...field('jobTitle')} label={t('workers.trade')} />
        <TextField {...field('workerCode')} label={t('workers.code')} />
        <TextField {...field('phone')} type="tel" label={t('workers.phone')} />
        <TextField {...field('nationalId')} label={t('workers.nationalId')} />
      </FormGrid>
      <ButtonRow>
        <Button
          disabled={values.fullName.trim().length < 3}
          loading={isSending}
          onClick={({ currentTarget }) => handleSend(currentTarget.parentElement!)}
        >
          {t('submit')}
        </Button>
        <Button variant="ghost" onClick={onClose}>
          {t('common:cancel')}
        </Button>
      </ButtonRow>
    </>
  )
}
