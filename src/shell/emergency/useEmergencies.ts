import { useEffect, useRef, useState } from 'react'
import { backendClient } from '@/core/backendClient'
import { backendService } from '@/core/backendService'
import { now } from '@/core/clock'
import { fail, ok } from '@/core/serviceResult'
import { useLoaded } from '@/core/useLoaded'
import { notificationService } from '../notifications/notificationService'

const EMERGENCY_ALARM_POLL_MS = 10_000
/** Requests that hang would soon hold every connection, and the alarm with them. */
const PATIENCE_MS = 30_000
/**
 * After this many lost requests in a row, somebody has to know that no alarm would come. One is no news, and a device that
 * has slept often asks before its network is back.
 */
const DEAF_AFTER = 6
const LOOK_BACK_MS = 24 * 60 * 60_000
const EMERGENCY = 'EMERGENCY_REPORTED'

export interface EmergencyAlarmItem {
  id: string
  body: string
  reporter: string | null
  /** Somebody who works alone has called. */
  isAlone: boolean
  at: string
}

interface Row {
  id: string
  body: string | null
  data: { reporter?: string; isAlone?: boolean } | null
  created_at: string
}

const toItem = ({ id, body, data, created_at }: Row): EmergencyAlarmItem => ({
  id,
  body: body ?? '',
  reporter: data?.reporter ?? null,
  isAlone: data?.isAlone ?? false,
  at: created_at,
})

const backend = backendService({ unavailable: 'Notification service unavailable.' })

const readEmergencies = () =>
  backend.ask<Row[] | null, EmergencyAlarmItem[]>(
    (client) =>
      client
        .from('notifications')
        .select('id, body, data, created_at')
        .eq('type', EMERGENCY)
        .is('read_at', null)
        .gte('created_at', new Date(now() - LOOK_BACK_MS).toISOString())
        .order('created_at', { ascending: false })
        .abortSignal(AbortSignal.timeout(PATIENCE_MS)),
    { gives: (rows) => (rows ?? []).map(toItem) },
  )

/** Calls back when an emergency is reported or its alarm ends, at once where live rows reach this device. */
function useAlarmChanges(userId: string | undefined, onChange: () => void) {
  useEffect(() => {
    if (!userId) return undefined
    const timer = setInterval(onChange, EMERGENCY_ALARM_POLL_MS)
    const client = backendClient.getClient()
    const filter = `recipient_user_id=eq.${userId}`
    const channel = client
      .channel(`emergency-alarm-${userId}`)
      .on(
        'postgres_changes',
        { event: '*', schema: 'public', table: 'notifications', filter },
        ({ new: row }) => 'type' in row && row.type === EMERGENCY && onChange(),
      )
      .subscribe()
    return () => {
      clearInterval(timer)
      void client.removeChannel(channel)
    }
  }, [userId, onChange])
}

/**
 * The emergencies that this person has not acknowledged, the newest first. Only a successful read or an acknowledgement
 * takes one away: a lost request must not silence an alarm.
 */
export function useEmergencies(userId: string | undefined) {
  /** Marked read, though an answer that is on its way may still list them. */
  const silenced = useRef(new Set<string>())
  const [begun] = useState(now)
  const [lost, setLost] = useState(0)
  const { value, reload } = useLoaded(async () => {
    if (!userId) return ok({ found: [], at: now() })
    const { data, ...result } = await readEmergencies()
    // A device that knows of no connection says so by itself.
    setLost((before) => (data || !navigator.onLine ? 0 : before + 1))
    if (!data) return fail(result.message ?? '')
    return ok({ found: data.filter(({ id }) => !silenced.current.has(id)), at: now() })
  }, [userId])
  const found = value?.found ?? []
  const [acknowledged, setAcknowledged] = useState<EmergencyAlarmItem[] | null>(null)
  useAlarmChanges(userId, reload)

  /** Silences what is listed now, and nothing that arrives meanwhile. What could not be marked read comes back. */
  async function acknowledge() {
    setAcknowledged(found)
    await Promise.all(
      found.map(async ({ id }) => {
        silenced.current.add(id)
        const { success } = await notificationService.markRead(id)
        if (!success) silenced.current.delete(id)
      }),
    )
  }

  return {
    items: found === acknowledged ? [] : found,
    acknowledge,
    /** Since when no alarm would reach this device. */
    deafSince: lost < DEAF_AFTER ? null : new Date(value?.at ?? begun).toISOString(),
  }
}
