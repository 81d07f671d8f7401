import { TranslatedText } from '@/core/TranslatedText'
import { Line, Lines } from '@/ui/Lines'
import { PhoneNumber } from '@/ui/PhoneNumber'
import { wholeNumbers } from '@/ui/phoneNumbers'
import type { EmergencyContact } from '@/registers/siteRecords'

/** Whom to call, with numbers that a phone dials. */
export const Contacts = ({ contacts }: { contacts: EmergencyContact[] }) => (
  <Lines areShort>
    {contacts.map(({ role, name, phone }) => (
      <Line key={`${role} ${name} ${phone}`} end={phone && <PhoneNumber text={phone} />}>
        <TranslatedText as="strong" text={role} /> <bdi>{wholeNumbers(name)}</bdi>
      </Line>
    ))}
  </Lines>
)
