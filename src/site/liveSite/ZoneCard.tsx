/*
 * Shows one place of work as a card: its name, its description and a line for each permit there.
 * The coloured edge sums up all permits through classifyZoneWork, and each line repeats the facts
 * that this class rests on, such as a halted status, a SIMOPS result or failed controls. A place
 * is either a zone or a bare area name, and the title and the description depend on which it is.
 */
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { TranslatedText } from '@/core/TranslatedText'
import { Button } from '@/ui/Button'
import { Card } from '@/ui/Card'
import { DotLine } from '@/ui/DotLine'
import { Emphasis } from '@/ui/Emphasis'
import { Line, Lines } from '@/ui/Lines'
import { Note } from '@/ui/Note'
import { StatusBadge } from '@/ui/StatusBadge'
import { classifyZoneWork, isHalted, ZONE_CLASS_COLOURS } from './classifyZoneWork'
import styles from './liveSite.module.css'
import type { PlaceOfWork } from './placesOfWork'

interface ZoneCardProps {
  place: PlaceOfWork
  /**
   * Without it the card has no edit button.
   */
  onEdit?: () => void
}

/** One place with its work. Its edge has the colour of the worst, and the lines say why. */
export function ZoneCard({ place: { zone, area, permits }, onEdit }: ZoneCardProps) {
  const { t } = useTranslation(['hseRegisters', 'permits'])
  // The edge follows the work alone, unlike the plot, where the type of a zone can set the colour.
  // A suspended permit with 2 failed controls gives a danger edge, an EXPIRED badge and the
  // failures in red. The badge borrows its look from EXPIRED or VALID, but its words come from the
  // permit's own status. A SIMOPS result of ALLOW or null adds nothing to the line, and a place
  // without permits has the idle edge and a note.
  return (
    <Card
      edge={ZONE_CLASS_COLOURS[classifyZoneWork(permits)]}
      title={
        <DotLine>
          {zone ? (
            <TranslatedText text={zone.name} />
          ) : (
            <>
              {t('map.area')}: <TranslatedText text={area} />
            </>
          )}
          {zone && t(`map.types.${zone.zoneType}`)}
        </DotLine>
      }
    >
      <TranslatedText as="div" text={zone?.description} />
      {permits.length === 0 && <Note>{t('map.noWork')}</Note>}
      <Lines>
        {permits.map((permit) => (
          <Line
            key={permit.id}
            end={
              <StatusBadge status={isHalted(permit.status) ? 'EXPIRED' : 'VALID'}>
                {t(`permits:status.${permit.status}`)}
              </StatusBadge>
            }
          >
            <DotLine>
              <Link to={`/permits?focus=${permit.id}`}>{permit.number}</Link>
              {t(`permits:type.${permit.type}`)}
              {permit.simops && permit.simops !== 'ALLOW' && (
                <Emphasis tone={permit.simops === 'BLOCK' ? 'danger' : 'warning'}>
                  {t(`map.simops.${permit.simops}`)}
                </Emphasis>
              )}
              {permit.isolations > 0 && t('map.isolations', { count: permit.isolations })}
              {permit.controlFailures > 0 && (
                <Emphasis tone="danger">{t('map.failures', { count: permit.controlFailures })}</Emphasis>
              )}
            </DotLine>
          </Line>
        ))}
      </Lines>
      {onEdit && (
        <div className={styles.edit}>
          <Button size="sm" variant="ghost" onClick={onEdit}>
            {t('map.edit')}
          </Button>
        </div>
      )}
    </Card>
  )
}
