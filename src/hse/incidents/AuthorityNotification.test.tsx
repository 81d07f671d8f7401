/*
 * Renders the form and watches which requests go out: a late time holds the first press back with
 * an alert, and another time takes the alert away, so that the next press sends.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { inHours, toDateTimeLocalValue } from '@/core/localMoment'
import { useAction } from '@/core/useAction'
import { showTo } from '@/testing/showTo'
import type { IncidentRecord } from '../incidentRecords'
import { AuthorityNotification } from './AuthorityNotification'

afterEach(() => vi.unstubAllGlobals())

const RECORD = '/rest/v1/rpc/record_norva_site_safety_authority_notification'

/**
 * Happened 72 hours ago, so the deadline passed 48 hours ago and the present, which the form fills
 * in by itself, is late.
 */
const incident = { id: 'i', occurredAt: inHours(-72).toISOString() } as IncidentRecord

function Notification() {
  return (
    <AuthorityNotification incident={incident} action={useAction()} onChanged={async () => {}} mayRecord />
  )
}

const press = () => fireEvent.click(screen.getByRole('button', { name: 'Record notification' }))

test('a time after the deadline is recorded only once its writer has read so', async () => {
  const asked = await showTo({}, <Notification />, {})
  fireEvent.change(screen.getByLabelText('Reference'), { target: { value: 'ART-7' } })
  press()
  expect(screen.getByRole('alert').textContent).toMatch(/^The time notified is after the deadline\./)
  expect(asked).not.toContain(RECORD)

  // 50 hours ago is 22 hours after the incident, within the 24; with a reference typed, nothing is
  // left to ask.
  const inTime = toDateTimeLocalValue(inHours(-50))
  fireEvent.change(screen.getByLabelText('Time notified'), { target: { value: inTime } })
  expect(screen.queryByRole('alert')).toBeNull()
  press()
  await waitFor(() => expect(asked).toContain(RECORD))
})
