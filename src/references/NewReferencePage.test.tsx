/*
 * Checks two promises of the form for a new reference: a file over the size limit stops everything
 * before a request is made, and a reader who leaves during the upload is not taken to the new
 * reference afterwards. Both tests drive the form through create and look at the list of requests
 * that answerRequests returns.
 */
import { render, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { Link, MemoryRouter, Route, Routes } from 'react-router'
import { expect, test } from 'vitest'
import { answerRequests } from '@/testing/answering'
import { AuthProvider } from '@/core/auth'
import { NewReferencePage } from './NewReferencePage'

/** Fills the form with this file, and sends it. */
async function create(law: File) {
  // The link stands outside Routes, so it can be clicked whatever page is shown. The catch-all
  // route stands for the page that opens after creation, which makes an unwanted navigation
  // visible.
  render(
    <AuthProvider>
      <MemoryRouter>
        <Link to="/policies">Policies</Link>
        <Routes>
          <Route path="/" element={<NewReferencePage />} />
          <Route path="/policies" element="The policies" />
          <Route path="*" element="The reference" />
        </Routes>
      </MemoryRouter>
    </AuthProvider>,
  )
  await userEvent.type(screen.getByLabelText(/^Title/), 'Labour law')
  await userEvent.type(screen.getByLabelText(/^Issuing/), 'Ministry')
  await userEvent.upload(screen.getByLabelText(/^Upload/), law)
  await userEvent.click(screen.getByRole('button', { name: 'Create reference' }))
}

test('a file that is too large is refused before its reference is made', async () => {
  const asked = answerRequests({})
  const law = new File([], 'law.pdf')
  // Overriding the size avoids building a real file that large: 51 * 1024 * 1024 is 53,477,376
  // bytes, against 52,428,800 for 50 MB.
  Object.defineProperty(law, 'size', { value: 51 * 1024 * 1024 })
  await create(law)
  await screen.findAllByText(/larger than 50 MB/)
  // An empty list shows that the refusal came before the reference was created, not just before
  // the upload.
  expect(asked).toEqual([])
})

test('whoever goes elsewhere while a file is uploaded is not called back', async () => {
  const asked = answerRequests({
    '/rest/v1/rpc/create_norva_site_safety_reference': { success: true, referenceId: 'law' },
  })
  await create(new File(['Article 1'], 'law.pdf'))
  await userEvent.click(screen.getByRole('link'))
  // The upload must be the latest request before the test goes on; otherwise it could end before
  // the step it is about.
  await waitFor(() => expect(asked.at(-1)).toContain('/storage/v1/object/reference-library-sources'))
  // A late navigation gets 50 ms to happen. Without this pause the next line could pass too early.
  await new Promise((resolve) => setTimeout(resolve, 50))
  screen.getByText('The policies')
})
