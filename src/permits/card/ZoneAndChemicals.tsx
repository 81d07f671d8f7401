/*
 * Shows and changes the zone of a permit and the chemicals linked to it. These links are not part
 * of the permit: they are loaded here by its id, while the zones and the chemical register to
 * choose from come from page.site. A change goes through page.act, which is also handed reload,
 * because new links become visible once they are read again. Without the right to write, or when
 * the permit is no longer live, the same data is shown without the means to change it.
 */
import { useTranslation } from 'react-i18next'
import { FailureText } from '@/core/FailureText'
import { useLoaded } from '@/core/useLoaded'
import { TranslatedText } from '@/core/TranslatedText'
import { OpenFile } from '@/organisation/OpenFile'
import { Button } from '@/ui/Button'
import { DotLine } from '@/ui/DotLine'
import { Emphasis } from '@/ui/Emphasis'
import { Fold } from '@/ui/Fold'
import { Line, Lines } from '@/ui/Lines'
import { NotLoaded } from '@/ui/NotLoaded'
import { openList } from '@/ui/openList'
import { optionsOf } from '@/ui/optionsOf'
import { SelectField } from '@/ui/SelectField'
import { permitExtrasService } from '../permitExtrasService'
import { isLive } from '../permitRecords'
import type { PermitPart } from './PermitCard'

/** Where the work is, which tells whom it disturbs, and what in it is dangerous to touch or breathe. */
export function ZoneAndChemicals({ permit, page }: PermitPart) {
  const { t } = useTranslation(['permits', 'registers'])
  const { id, status } = permit
  // The status is among the dependencies, so the links are read again when the permit moves on and
  // not just when another permit is shown.
  const { value, failure, reload } = useLoaded(() => permitExtrasService.read(id), [id, status])
  // Both have their places from the start, so that nothing moves once the answer is there, and what is open stays so.
  if (!value)
    return (
      <>
        <Fold title={t('extras.zone')} summary="—" />
        <Fold title={t('extras.chemicals')} summary={failure ? t('unread') : '—'}>
          {failure && (
            <NotLoaded onTryAgain={reload}>
              <FailureText>{failure}</FailureText>
            </NotLoaded>
          )}
        </Fold>
      </>
    )
  const mayChange = page.canWrite && isLive(status)
  const { zoneId, chemicals } = value
  // Two lists of chemicals meet here. Those linked to the permit are listed; the register of the
  // site, renamed to keep them apart, offers further ones and supplies the notes of those already
  // linked.
  const { zones, chemicals: register } = page.site
  // Undefined when no zone is set, and also when the id is not among the site's zones; in both
  // cases the fold counts as empty.
  const chosen = zones.find((zone) => zone.id === zoneId)
  // Ids already linked, kept as a Set for the test that runs on the register's entries below.
  const linked = new Set(chemicals.map((chemical) => chemical.id))
  // Serves adding and removing alike, told apart by isLinked. The key carries the chemical's id,
  // so that the remove button of that line, which compares page.busy with the same text, shows the
  // progress and its neighbours do not.
  const link = (chemicalId: string, isLinked: boolean) =>
    page.act(
      `chemical-${chemicalId}`,
      () => permitExtrasService.linkChemical(id, chemicalId, isLinked),
      reload,
    )

  // The zone fold is there for all readers, with its field disabled for those who may not change
  // it. The chemicals fold disappears when the list is empty and the reader could not add to it. A
  // chemical without a safety sheet path is marked in red instead of offering a file, and the
  // signal word NONE is not printed.
  return (
    <>
      <Fold
        title={t('extras.zone')}
        summary={
          chosen ? (
            <>
              <TranslatedText text={chosen.name} />
              <TranslatedText text={chosen.description} />
            </>
          ) : (
            t('extras.noZone')
          )
        }
        isEmpty={!chosen}
      >
        <SelectField
          name={`zone-${id}`}
          label={t('extras.zone')}
          value={zoneId ?? ''}
          disabled={!mayChange || page.busy === `zone-${id}`}
          options={optionsOf(
            zones.map((zone) => ({ ...zone, location: zone.description })),
            {
              none: t('extras.noZone'),
              current: zoneId,
              // Looks the zone up by id and asks whether it is active. Of an active zone A and an
              // inactive zone B, A passes and B does not; the zone now set is named separately as
              // current.
              isOpen: (zone) => zones.some((one) => one.id === zone.id && one.active),
            },
          )}
          onKeyDown={openList}
          onChange={({ target }) =>
            page.act(`zone-${id}`, () => permitExtrasService.setZone(id, target.value || null), reload)
          }
        />
      </Fold>
      {(mayChange || chemicals.length > 0) && (
        <Fold
          title={t('extras.chemicals')}
          summary={chemicals.length || t('extras.noChemicals')}
          isEmpty={chemicals.length === 0}
        >
          <Lines>
            {chemicals.map((chemical) => (
              <Line
                key={chemical.id}
                end={
                  <>
                    {chemical.sdsPath ? (
                      <OpenFile path={chemical.sdsPath}>{t('extras.sds')}</OpenFile>
                    ) : (
                      <Emphasis tone="danger">{t('extras.noSds')}</Emphasis>
                    )}
                    {mayChange && (
                      <Button
                        size="sm"
                        variant="ghost"
                        loading={page.busy === `chemical-${chemical.id}`}
                        onClick={() => link(chemical.id, false)}
                      >
                        {t('extras.remove')}
                      </Button>
                    )}
                  </>
                }
              >
                <DotLine>
                  <TranslatedText as="strong" text={chemical.name} />
                  {chemical.tradeName}
                  {chemical.signalWord && chemical.signalWord !== 'NONE' && (
                    <Emphasis tone={chemical.signalWord === 'DANGER' ? 'danger' : 'warning'}>
                      {t(`registers:chemicals.signal.${chemical.signalWord}`)}
                    </Emphasis>
                  )}
                  {chemical.pictograms.map((code) => t(`registers:chemicals.ghs.${code}`))}
                  {chemical.hazardStatements}
                </DotLine>
                <TranslatedText as="div" text={register.find((one) => one.id === chemical.id)?.notes} />
              </Line>
            ))}
          </Lines>
          {mayChange && (
            <SelectField
              name={`chemical-${id}`}
              label={t('extras.addChemical')}
              value=""
              options={optionsOf(register, {
                none: '—',
                // Offers what is in use and not linked yet. Of three register entries, one linked
                // and one with another status, a single one passes. The field's own value stays
                // empty, since a choice is an order to link and not a setting: the chemical then
                // appears in the lines above, and picking the empty option does nothing.
                isOpen: (chemical) => chemical.status === 'IN_USE' && !linked.has(chemical.id),
              })}
              onKeyDown={openList}
              onChange={({ target }) => target.value && link(target.value, true)}
            />
          )}
        </Fold>
      )}
    </>
  )
}
