/*
 * Renders the editable fields for access, emergencies, contacts and vehicle traffic. It holds no
 * state: `textFields` binds the plain texts to the same `form` and `onChange` that the caller
 * passes in, so an edit travels up as a partial change and comes back as a new `form`.
 */
import { useTranslation } from 'react-i18next'
import { FormGrid } from '@/ui/FormGrid'
import { Textarea } from '@/ui/Textarea'
import { TextField } from '@/ui/TextField'
import { NamedPeople } from './NamedPeople'
import { type FormPartProps, textFields } from './ProjectInformation'
import styles from './statement.module.css'

/** How people come in and out, and what they do when something goes wrong. */
export function SiteArrangements({ form, onChange }: FormPartProps) {
  const { t } = useTranslation('methodStatements')
  // Covers the string fields only. Emergency contacts are a list, so NamedPeople edits them and
  // its `onChange` hands back the list, which is wrapped here as one change to the form.
  const text = textFields({ form, onChange })
  return (
    <>
      <Textarea {...text('accessEgress')} label={t('form.accessEgress')} rows={2} />
      <Textarea {...text('emergencyProcedures')} label={t('form.emergencyProcedures')} />
      <div>
        <p className={styles.caption}>{t('form.emergencyContactsTitle')}</p>
        <NamedPeople
          prefix="ec"
          people={form.emergencyContacts}
          detail="phone"
          detailLabel={t('form.phone')}
          detailType="tel"
          addLabel={t('form.addContact')}
          onChange={(emergencyContacts) => onChange({ emergencyContacts })}
        />
      </div>
      <FormGrid columns={2}>
        <TextField {...text('assemblyPoint')} label={t('form.assemblyPoint')} />
        <TextField {...text('emergencyShower')} label={t('form.emergencyShower')} />
      </FormGrid>
      <Textarea {...text('vehicleTraffic')} label={t('form.vehicleTraffic')} rows={2} />
    </>
  )
}
