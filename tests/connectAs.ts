/*
 * Each call signs a new client in by password at the served application's address, so the
 * application must have started.
 */
import { createClient } from '@supabase/supabase-js'
import { WebSocket } from 'ws'
import { application } from './application'

/** Somebody's own view of the server, past the application. */
export async function connectAs(person: string) {
  const client = createClient(application.address, 'sb_publishable_local', {
    realtime: { transport: WebSocket as never },
  })
  const credentials = { email: `${person}@demo.example`, password: application.password }
  // A refused sign-in is returned, not thrown, so it is thrown below.
  const { error } = await client.auth.signInWithPassword(credentials)
  if (error) throw error
  return client
}
