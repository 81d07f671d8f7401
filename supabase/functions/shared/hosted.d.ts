/** What a hosted project runs `index.ts` with. */
declare const Deno: {
  serve(answer: (request: Request) => Promise<Response>): void
  env: { toObject(): Record<string, string> }
}
