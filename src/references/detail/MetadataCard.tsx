/*
 * Turns the fields of a reference into a list of labelled facts, with codes translated for the
 * reader. The order of the pairs is the order handed to Facts.
 */
import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import { Card } from '@/ui/Card'
import { Facts, type Fact } from '@/ui/Facts'
import { countryText, versionText } from '../library/referenceTexts'
import type { ReferenceRecord } from '../referenceLibraryService'

export function MetadataCard({ reference }: { reference: ReferenceRecord }) {
  const { referenceType, organizationId, jurisdiction, bindingLevel, effectiveDate, expiryDate } = reference
  const { t } = useTranslation(['references', 'common'])
  // The jurisdiction and the binding level are translated only if present; otherwise null would
  // become part of a key, as in "binding.null". The scope follows from organizationId alone: with
  // one the reference belongs to an organisation, without one it is global.
  const facts: Fact[] = [
    [t('columns.type'), t(`type.${referenceType}`)],
    [t('columns.country'), countryText(reference)],
    [t('columns.scope'), t(`common:${organizationId ? 'scopeOrganization' : 'scopeGlobal'}`)],
    [t('columns.version'), versionText(reference)],
    [t('jurisdictionLabel'), jurisdiction && codeText('references', 'country', jurisdiction)],
    [t('bindingLevelLabel'), bindingLevel && t(`binding.${bindingLevel}`)],
    [t('effectiveDateLabel'), effectiveDate],
    [t('expiryDateLabel'), expiryDate],
  ]
  return (
    <Card title={t('metadataTitle')}>
      <Facts facts={facts} />
    </Card>
  )
}
