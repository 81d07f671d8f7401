import type { TestServer } from '../../local/testServer.ts'
import { type AccountHolder, EMAILS, PASSWORD } from './accounts.ts'

export async function signIn(server: TestServer, email: string, password = PASSWORD) {
  const device = server.device()
  const { error } = await device.auth.signInWithPassword({ email, password })
  return { device, error }
}

/** Calls a serverless function as the application does, and answers its reply, refused or not. */
export async function invoke(device: ReturnType<TestServer['device']>, name: string, body: object) {
  const { data, error } = await device.functions.invoke(name, { body })
  return error ? await error.context.json() : data
}

/** A device on which one of the demonstration's people has signed in. */
export const deviceOf = async (server: TestServer, person: AccountHolder) =>
  (await signIn(server, EMAILS[person])).device

/** Calls a serverless function as one of the demonstration's people. */
export const invokeAs = async (server: TestServer, person: AccountHolder, name: string, body: object) =>
  invoke(await deviceOf(server, person), name, body)
