/*
 * Lays out a statement's form as read-only pairs of label and value, in one component for the
 * project and one for the site. Small helpers turn raw values into nodes: `said` wraps free text
 * for translation, `contact` joins a person's details and `listOf` makes a list. An absent value
 * comes through them as an empty string or `false`, neither of which React draws. Names and phone
 * numbers bypass `said`.
 */
import { useTranslation } from 'react-i18next'
import { formatShortDate } from '@/core/formatShortDate'
import { TranslatedText } from '@/core/TranslatedText'
import { DotLine } from '@/ui/DotLine'
import { Facts } from '@/ui/Facts'
import { PhoneNumber } from '@/ui/PhoneNumber'
import { type MethodStatementForm, RESPONSIBLE_PERSONS } from './methodStatementForm'
import styles from './statement.module.css'

/**
 * An empty text is returned as it is, so no translation component is mounted for it.
 */
const said = (text: string) => text && <TranslatedText text={text} />

/** Somebody to call. A press does it. */
const contact = (...[name, about, phone]: [name: string, about: string, phone: string]) =>
  (name || phone) && (
    <DotLine>
      {name}
      {said(about)}
      {phone && <PhoneNumber text={phone} />}
    </DotLine>
  )

/**
 * Returns `false` for an empty list rather than an empty `<ul>`. The items have no id, so their
 * position is the key.
 */
const listOf = (items: readonly React.ReactNode[]) =>
  items.length > 0 && (
    <ul className={styles.texts}>
      {items.map((item, place) => (
        <li key={place}>{item}</li>
      ))}
    </ul>
  )

/** What the work is, who does it and with what, for whoever only reads it. */
export function ProjectFacts({ form }: { form: MethodStatementForm }) {
  const { t, i18n } = useTranslation('methodStatements')
  // The dates are tested before formatting below, because an unset date is an empty string and
  // must not reach `formatShortDate`.
  const { contractor, startDate, endDate } = form
  return (
    <Facts
      facts={[
        [t('projectNameLabel'), form.projectName],
        [t('workAreasLabel'), said(form.workAreas)],
        [t('form.startDate'), startDate && formatShortDate(startDate, i18n.language)],
        [t('form.endDate'), endDate && formatShortDate(endDate, i18n.language)],
        [t('form.department'), said(form.department)],
        [t('form.responsibleManager'), form.responsibleManager],
        [t('form.projectDescription'), said(form.projectDescription), true],
        [t('form.workTypesTitle'), form.workTypes.map((type) => t(`form.workType.${type}`)).join('، ')],
        [t('form.otherPermits'), said(form.otherPermits), true],
        [t('form.contractorTitle'), contact(contractor.name, contractor.responsible, contractor.phone)],
        ...RESPONSIBLE_PERSONS.map((who) => {
          // `contact` needs a name or a phone, so a person with nothing but a role gives an empty
          // value. `as const` keeps the pair a tuple, as the other facts are, instead of a loose
          // array.
          const { name, role, phone } = form[who]
          return [t(`form.people.${who}`), contact(name, role, phone)] as const
        }),
        [t('form.teamTitle'), listOf(form.team.map(({ name, job }) => contact(name, job, '')))],
        [t('form.equipmentTitle'), listOf(form.equipment.map(said))],
      ]}
    />
  )
}

/** How people come in and out, and whom they call when something goes wrong. */
export function SiteFacts({ form }: { form: MethodStatementForm }) {
  // Emergency contacts have no role, so `contact` gets an empty string in its place, which leaves
  // the name and the phone.
  const { t } = useTranslation('methodStatements')
  return (
    <Facts
      facts={[
        [
          t('form.emergencyContactsTitle'),
          listOf(form.emergencyContacts.map(({ name, phone }) => contact(name, '', phone))),
        ],
        [t('form.assemblyPoint'), said(form.assemblyPoint)],
        [t('form.emergencyShower'), said(form.emergencyShower)],
        [t('form.emergencyProcedures'), said(form.emergencyProcedures), true],
        [t('form.accessEgress'), said(form.accessEgress), true],
        [t('form.vehicleTraffic'), said(form.vehicleTraffic), true],
      ]}
    />
  )
}
