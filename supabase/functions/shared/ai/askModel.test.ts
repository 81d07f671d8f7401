/*
 * Checks what askModel sends, by letting a test server take the request. The helper puts one
 * question to one provider and returns the first request that arrived; the tests then compare its
 * body or its path. AI_GATEWAY_URL has to be set in the environment, since it takes the place of
 * the provider's own origin.
 */
import { expect, onTestFinished, test } from 'vitest'
import { openAiProvider, says } from '../../../tests/aiProvider.ts'
import { askModel } from './askModel.ts'
import type { Configuration, Question } from './providers.ts'

const PHOTO = { name: 'wall.png', type: 'image/png', data: 'UEhPVE8=' }
const PLAN = { name: 'plan.pdf', type: 'application/pdf', data: 'UExBTg==' }

/**
 * The opening turn of the model is missing from the bodies expected below, because askModel drops
 * what comes before the first turn of a person.
 */
const QUESTION: Question = {
  instructions: 'Help.',
  material: 'And now?',
  files: [PHOTO, PLAN],
  before: [
    { by: 'model', text: 'Good morning.' },
    { by: 'person', text: 'Is this wall safe?' },
    { by: 'model', text: 'Brace it.' },
  ],
}

/** What a provider is sent for a question. */
async function ask(provider: Configuration['provider'], question: Question, model = 'm') {
  // One body for several readers: Anthropic's takes the text from content, Google's from
  // candidates. A reader that found no text would make askModel throw EMPTY_RESPONSE before the
  // request could be looked at.
  const answer = {
    ...says('Yes').body,
    content: [{ text: 'Yes' }],
    candidates: [{ content: { parts: [{ text: 'Yes' }] } }],
  }
  const { requests, close } = await openAiProvider(() => ({ body: answer }))
  onTestFinished(close)
  const configuration = { id: '', provider, model, endpoint: null, key: 'k' }
  await askModel({ AI_GATEWAY_URL: process.env.AI_GATEWAY_URL }, configuration, question)
  return requests[0]!
}

test('files and the conversation so far reach each provider in its own form', async () => {
  expect((await ask('OPENAI', QUESTION)).body.messages).toEqual([
    { role: 'system', content: 'Help.' },
    { role: 'user', content: 'Is this wall safe?' },
    { role: 'assistant', content: 'Brace it.' },
    {
      role: 'user',
      content: [
        { type: 'image_url', image_url: { url: 'data:image/png;base64,UEhPVE8=' } },
        { type: 'file', file: { filename: 'plan.pdf', file_data: 'data:application/pdf;base64,UExBTg==' } },
        { type: 'text', text: 'And now?' },
      ],
    },
  ])
  expect((await ask('ANTHROPIC', QUESTION)).body.messages).toEqual([
    { role: 'user', content: [{ type: 'text', text: 'Is this wall safe?' }] },
    { role: 'assistant', content: [{ type: 'text', text: 'Brace it.' }] },
    {
      role: 'user',
      content: [
        { type: 'image', source: { type: 'base64', media_type: 'image/png', data: PHOTO.data } },
        { type: 'document', source: { type: 'base64', media_type: 'application/pdf', data: PLAN.data } },
        { type: 'text', text: 'And now?' },
      ],
    },
  ])
  // Compares only the contents; the instructions travel in a field of their own, which this leaves
  // unchecked.
  expect((await ask('GOOGLE', QUESTION)).body).toMatchObject({
    contents: [
      { role: 'user', parts: [{ text: 'Is this wall safe?' }] },
      { role: 'model', parts: [{ text: 'Brace it.' }] },
      {
        role: 'user',
        parts: [
          { inline_data: { mime_type: 'image/png', data: PHOTO.data } },
          { inline_data: { mime_type: 'application/pdf', data: PLAN.data } },
          { text: 'And now?' },
        ],
      },
    ],
  })
})

test('a model’s name changes nothing else of the address', async () => {
  const { path } = await ask('GOOGLE', { instructions: '', material: '?' }, '../../x?key=1#')
  // Slashes, the question mark and the hash are encoded, so the name stays one segment of the
  // path. Unencoded, the dots would climb out of models and key=1 would become a query. The google
  // segment comes from addressOf, which puts the provider's name behind a gateway.
  expect(path).toBe('/google/v1beta/models/..%2F..%2Fx%3Fkey%3D1%23:generateContent')
})
