import { createClient } from '@supabase/supabase-js'
import { inject } from 'vitest'
import { WebSocket } from 'ws'

/** Somebody's own view of the server, past the application. */
export async function connectAs(person: string) {
  const client = createClient(inject('address'), 'sb_publishable_local', {
    realtime: { transport: WebSocket as never },
  })
  const credentials = { email: `${person}@demo.example`, password: inject('password') }
  const { error } = await client.auth.signInWithPassword(credentials)
  if (error) throw error
  return client
}
