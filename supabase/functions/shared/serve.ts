import type { Handler } from './settings.ts'

/** What a hosted project runs functions with. */
declare const Deno: {
  serve(answer: (request: Request) => Promise<Response>): void
  env: { toObject(): Record<string, string> }
}

/** Starts a serverless function where it is hosted. */
export const serve = (handler: Handler) => Deno.serve((request) => handler(request, Deno.env.toObject()))
