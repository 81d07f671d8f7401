/*
 * Serves each request with settings read afresh from the environment.
 */
import { readSettings } from '../shared/settings.ts'
import { handler } from './handler.ts'

Deno.serve((request) => handler(request, readSettings(Deno.env.toObject())))
