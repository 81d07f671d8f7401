/*
 * Connects the page to NORVA Time: a form sets the key, a second part reads hours for a span of
 * days, and a field for each site name says to which project its hours belong. The link's status
 * comes loaded from the parent and decides what is drawn; reading needs a link that is both
 * configured and enabled, while the key form is there in every state. Changes go through the
 * shared action, then onChanged or onRead tells the parent.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { now } from '@/core/clock'
import { formatMoment } from '@/core/formatMoment'
import { localDay } from '@/core/localMoment'
import type { useLoaded } from '@/core/useLoaded'
import { type TimeIntegrationStatus, timeLinkRepository } from '@/integrations/timeLinkRepository'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Card } from '@/ui/Card'
import { FormGrid } from '@/ui/FormGrid'
import { openList } from '@/ui/openList'
import { optionsOf } from '@/ui/optionsOf'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import { useFields } from '@/ui/useFields'
import { hseRepository } from '../hseRepository'
import type { ManHoursImportSummary } from '../manHoursRecords'
import styles from './manHours.module.css'
import type { ManHoursPart } from './manHoursPart'

/**
 * Thirty days in milliseconds, not a calendar month.
 */
const MONTH_MS = 30 * 24 * 3_600_000

/**
 * Without a zone the text is read as local time, then written as UTC: midnight on 2030-03-04 in a
 * zone one hour ahead becomes 2030-03-03T23:00:00.000Z. An empty day would make toISOString throw,
 * so reading is disabled until both days are set.
 */
const momentOn = (day: string, time: string) => new Date(`${day}T${time}`).toISOString()

interface TimeLinkProps extends ManHoursPart {
  link: ReturnType<typeof useLoaded<TimeIntegrationStatus>>
  /** Of the entries that came from there. */
  siteNames: (string | null)[]
  /**
   * Called in place of onChanged after a reading, as the parent gets the summary along with it.
   */
  onRead: (summary: ManHoursImportSummary) => Promise<unknown>
}

/** Hours from where people clock in and out, instead of typing them. */
export function TimeLink({ link, siteNames, onRead, ...part }: TimeLinkProps) {
  const { t, i18n } = useTranslation('hsePages')
  // While the status is loading, or when it failed without a value, each of these is undefined: no
  // reading is offered and the key form speaks of a first link.
  const { configured, enabled, keyHint, baseUrl, lastSyncedAt, lastSummary, siteMap } = link.value ?? {}
  const isLinked = configured && enabled
  // Sites with a mapping, and those seen on entries. The second source brings up a site that
  // nobody has mapped yet.
  const sites = [...(siteMap ?? []).map(({ timeSiteName }) => timeSiteName), ...siteNames]
  // The set drops repeats: a map of B and A with entries from B, null and C gives A, B, C. Sorting
  // keeps the fields in place whichever source a name came from. The cast is for the type; null
  // and empty names are already filtered out.
  const names = [...new Set(sites.filter((name) => name !== null && name !== ''))].toSorted() as string[]
  // A site without a project shows as unmapped, and choosing that again sends null. The action's
  // name carries the site, so only the field being saved is disabled.
  return (
    <Card
      folds="closed"
      title={t('manHours.timeTitle')}
      note={t('manHours.timeHint')}
      summary={lastSyncedAt && isLinked && formatMoment(lastSyncedAt, i18n.language, 'short')}
    >
      <div className={styles.part}>
        {isLinked && (
          <>
            <p>
              {t('manHours.linked', { hint: keyHint ?? '', url: baseUrl ?? 'NORVA Time' })}
              {lastSyncedAt &&
                ` · ${t('manHours.lastSync', {
                  at: formatMoment(lastSyncedAt, i18n.language, 'short'),
                  created: lastSummary?.created ?? 0,
                  updated: lastSummary?.updated ?? 0,
                })}`}
            </p>
            <Reading {...part} onRead={onRead} />
          </>
        )}
        <KeyForm {...part} isReplaced={configured ?? false} />
        {names.length > 0 && (
          <>
            <strong>{t('manHours.mapTitle')}</strong>
            <FormGrid columns={3}>
              {names.map((name) => (
                <SelectField
                  key={name}
                  name={`site-${name}`}
                  label={<bdi>{name}</bdi>}
                  value={siteMap?.find(({ timeSiteName }) => timeSiteName === name)?.projectId ?? ''}
                  options={optionsOf(part.projects, { none: t('manHours.unmapped'), isOpen: () => true })}
                  disabled={part.action.busy === `map ${name}`}
                  onKeyDown={openList}
                  onChange={({ target }) =>
                    void part.action.run(
                      `map ${name}`,
                      () => timeLinkRepository.mapTimeSite(name, target.value || null),
                      { failed: t('saveError'), done: part.onChanged },
                    )
                  }
                />
              ))}
            </FormGrid>
          </>
        )}
      </div>
    </Card>
  )
}

/**
 * Reads a span of days, or turns the link off. It stands apart from TimeLink so that its fields
 * start when a link is there to read from.
 */
function Reading({ action, onChanged, onRead }: ManHoursPart & Pick<TimeLinkProps, 'onRead'>) {
  const { t } = useTranslation('hsePages')
  // Offers the last thirty days: on 2030-03-31 the span begins at 2030-03-01. Both are local days,
  // as momentOn expects.
  const { values, field } = useFields({ since: localDay(now() - MONTH_MS), until: localDay(now()) })
  // From the first second of one day to the last of the other, so both days count in full.
  const read = () =>
    hseRepository.syncFromTime(momentOn(values.since, '00:00:00'), momentOn(values.until, '23:59:59'))
  return (
    <>
      <FormGrid columns={4}>
        <TextField {...field('since')} type="date" label={t('manHours.since')} />
        <TextField {...field('until')} type="date" label={t('manHours.until')} />
      </FormGrid>
      <ButtonRow areApart>
        <Button
          sends
          disabled={!values.since || !values.until}
          loading={action.busy === 'read'}
          onClick={() =>
            action.run('read', read, {
              failed: t('manHours.syncError'),
              // Without a summary there is nothing to report, and onRead is left out.
              done: (summary) => summary && onRead(summary),
            })
          }
        >
          {t('manHours.sync')}
        </Button>
        <Button
          variant="ghost"
          loading={action.busy === 'disable'}
          onClick={() =>
            action.run('disable', () => timeLinkRepository.disableTimeIntegration(), {
              failed: t('saveError'),
              done: onChanged,
            })
          }
        >
          {t('manHours.disable')}
        </Button>
      </ButtonRow>
    </>
  )
}

/**
 * Serves a first link and a new key alike; isReplaced changes just the button's words. A key
 * already set is never filled in here, TimeLink shows its hint instead.
 */
function KeyForm({ action, onChanged, isReplaced }: ManHoursPart & { isReplaced: boolean }) {
  const { t } = useTranslation('hsePages')
  // Sent without surrounding blanks, and the button asks for at least 10 characters after
  // trimming. The address may stay empty.
  const [key, setKey] = useState('')
  const [address, setAddress] = useState('')
  return (
    <>
      <FormGrid columns={2}>
        <TextField
          name="time-key"
          type="password"
          autoComplete="off"
          label={t('manHours.apiKey')}
          helperText={t('manHours.apiKeyHint')}
          value={key}
          onChange={({ target }) => setKey(target.value)}
        />
        <TextField
          name="time-address"
          label={t('manHours.baseUrl')}
          placeholder="https://abcdefgh.supabase.co"
          value={address}
          onChange={({ target }) => setAddress(target.value)}
        />
      </FormGrid>
      <div>
        <Button
          variant="ghost"
          disabled={key.trim().length < 10}
          loading={action.busy === 'link'}
          onClick={() =>
            action.run('link', () => timeLinkRepository.setTimeIntegration(key.trim(), address.trim()), {
              failed: t('saveError'),
              // Emptying waits for done, so what was typed is still there while the request runs.
              // Afterwards the key does not linger in the form.
              done: () => {
                setKey('')
                setAddress('')
                return onChanged()
              },
            })
          }
        >
          {t(isReplaced ? 'manHours.replaceKey' : 'manHours.link')}
        </Button>
      </div>
    </>
  )
}
