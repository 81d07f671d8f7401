import { TranslatedText } from '@/core/TranslatedText'
import { Line, Lines } from '@/ui/Lines'
import type { EmergencyContact } from '@/registers/siteRecords'
import styles from './preparedness.module.css'

/** Whom to call, with numbers that a phone dials. */
export const Contacts = ({ contacts }: { contacts: EmergencyContact[] }) => (
  <Lines areShort>
    {contacts.map(({ role, name, phone }) => (
      <Line
        key={`${role} ${name} ${phone}`}
        end={
          phone && (
            <a href={`tel:${phone.replace(/[^+\d*#]/g, '')}`} className={styles.call}>
              {phone}
            </a>
          )
        }
      >
        <TranslatedText as="strong" text={role} /> <bdi>{name}</bdi>
      </Line>
    ))}
  </Lines>
)
