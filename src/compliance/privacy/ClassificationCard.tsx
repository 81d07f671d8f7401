/*
 * Summarises how data is classified, warns of whatever has no classification yet, and lists the
 * recorded access to sensitive data. It only displays the two parts of the snapshot it is given
 * and writes nothing.
 */
import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import { formatMoment } from '@/core/formatMoment'
import { Stack } from '@/ui/Stack'
import { Card } from '@/ui/Card'
import { DotLine } from '@/ui/DotLine'
import { Emphasis } from '@/ui/Emphasis'
import { Line, Lines } from '@/ui/Lines'
import { Note } from '@/ui/Note'
import type { PrivacySnapshot } from '../privacyService'

/**
 * Picked from the snapshot's own type, so a change to either part there shows up here when types
 * are checked.
 */
type ClassificationCardProps = Pick<PrivacySnapshot, 'classification' | 'sensitiveAccess'>

export function ClassificationCard({ classification, sensitiveAccess }: ClassificationCardProps) {
  const { t, i18n } = useTranslation(['privacy', 'common'])
  // The unclassified names are a list and get their own warning below. What remains is passed as a
  // whole to the summary text, whose placeholders must match its property names.
  const { unclassified, ...counts } = classification
  // The warning disappears when nothing is unclassified, whereas an empty access list is stated in
  // a note. Kinds and purposes are codes, looked up among the common texts.
  return (
    <Card title={t('classification.title')}>
      <Stack>
        <span>{t('classification.summary', counts)}</span>
        {unclassified.length > 0 && (
          <Emphasis tone="danger">
            {t('classification.unclassified')}: <bdi>{unclassified.join('، ')}</bdi>
          </Emphasis>
        )}
        <strong>{t('classification.access')}</strong>
        {sensitiveAccess.length === 0 && <Note>{t('classification.noAccess')}</Note>}
        <Lines>
          {sensitiveAccess.map(({ at, user, kind, purpose, note }) => (
            <Line key={`${at} ${user} ${kind}`}>
              <DotLine>
                {formatMoment(at, i18n.language, 'short')}
                {user}
                {codeText('common', 'sensitive.kinds', kind)}
                {codeText('common', 'sensitive.purposes', purpose)}
                {note}
              </DotLine>
            </Line>
          ))}
        </Lines>
      </Stack>
    </Card>
  )
}
