/*
 * Shows the privacy gate of a snapshot as a read-only checklist, with the passed items over the
 * total as the card's summary. One list of items drives both the count and the lines, so an item
 * added to it appears here by itself but needs a text under gate.item. The two warnings at the end
 * are drawn only when their arrays hold something.
 */
import { useTranslation } from 'react-i18next'
import { Card } from '@/ui/Card'
import { Emphasis } from '@/ui/Emphasis'
import { Line, Lines } from '@/ui/Lines'
import { Note } from '@/ui/Note'
import { Stack } from '@/ui/Stack'
import { StatusBadge } from '@/ui/StatusBadge'
import { PRIVACY_GATE_ITEMS, type PrivacyGate } from '../privacyService'
import { destinationLabel } from './privacyPage'

export function GateCard({ gate }: { gate: PrivacyGate }) {
  const { t } = useTranslation('privacy')
  // The gate also carries two arrays, which must stay out of the count. Only the listed flags are
  // looked up, so 9 true ones among the 11 items give "9/11".
  const passed = PRIVACY_GATE_ITEMS.filter((item) => gate[item]).length
  return (
    <Card title={t('gate.title')} note={t('gate.hint')} summary={`${passed}/${PRIVACY_GATE_ITEMS.length}`}>
      <Stack>
        <Lines areShort>
          {PRIVACY_GATE_ITEMS.map((item) => (
            <Line
              key={item}
              end={
                <StatusBadge status={gate[item] ? 'VALID' : 'REJECTED'}>
                  {t(gate[item] ? 'gate.pass' : 'gate.open')}
                </StatusBadge>
              }
            >
              {t(`gate.item.${item}`)}
            </Line>
          ))}
        </Lines>
        {gate.destinationsWithoutPolicy.length > 0 && (
          <Emphasis tone="danger">
            {t('gate.withoutPolicy')}: {gate.destinationsWithoutPolicy.map(destinationLabel).join('، ')}
          </Emphasis>
        )}
        {gate.anonWritableTables.length > 0 && (
          <Emphasis tone="danger">
            {t('gate.writable')}: <bdi>{gate.anonWritableTables.join('، ')}</bdi>
          </Emphasis>
        )}
        <Note>{t('gate.b')}</Note>
      </Stack>
    </Card>
  )
}
