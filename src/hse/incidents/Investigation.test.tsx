/*
 * Drives the investigation through the whole of IncidentDetails, because what is typed there has
 * to hold back the closing form beside it. Each test shows one incident to an owner, changes it by
 * hand and reads the sent body from the mock that show returns. The last cases send nothing and
 * look at the warnings before closing.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react'
import { MemoryRouter } from 'react-router'
import { afterEach, expect, test, vi } from 'vitest'
import { useAction } from '@/core/useAction'
import { showTo } from '@/testing/showTo'
import type { IncidentRecord } from '../incidentRecords'
import { IncidentDetails } from './IncidentDetails'

afterEach(() => vi.unstubAllGlobals())

/**
 * Holds just the fields these tests need, hence the cast. FIRST_AID that is neither serious nor
 * HIPO requires no root cause.
 */
const INCIDENT = {
  id: 'i',
  occurredAt: '2030-05-06T07:00:00Z',
  classification: 'FIRST_AID',
  status: 'UNDER_INVESTIGATION',
  isSerious: false,
  investigatorId: 'me',
  investigation: null,
  injuredPersons: [],
} as unknown as IncidentRecord

const press = () => fireEvent.click(screen.getByRole('button', { name: 'Save investigation' }))

/** Answers what saves the investigation. */
async function show(incident: IncidentRecord) {
  // A component of its own, as useAction is a hook and has to be called while one renders.
  const Part = () => (
    <IncidentDetails
      incident={incident}
      action={useAction()}
      onChanged={async () => {}}
      actions={{
        value: [],
        failure: '',
        loading: false,
        hasAnswered: true,
        reload: async () => {},
        refresh: async () => true,
      }}
      names={{}}
      people={[]}
      project={undefined}
    />
  )
  // Typed with its request, though the answer ignores it, so that the tests can read the body of
  // the last call.
  const save = vi.fn<(request: { body: unknown }) => unknown>(() => ({ success: true }))
  await showTo(
    { isOwner: true },
    <MemoryRouter>
      <Part />
    </MemoryRouter>,
    { save_norva_site_safety_investigation: save },
  )
  return save
}

test.each([
  ['serious', 1, false],
  ['not serious after all', 2, true],
])('that an accident is %s is stored at press %i', async (_, presses, was) => {
  // Starts from the opposite of what the case names, as the click turns it round: "serious" starts
  // at false and stores true.
  const save = await show({ ...INCIDENT, isSerious: was })
  fireEvent.click(screen.getByRole('checkbox', { name: /^Serious/ }))
  press()
  // One press leaves no alert and saves at once; where two are needed, the first brings the alert
  // and sends nothing.
  expect(screen.queryAllByRole('alert')).toHaveLength(presses - 1)
  if (presses > 1) {
    expect(screen.getByRole('alert').textContent).toMatch(/^This accident will no longer count as serious/)
    expect(save).not.toHaveBeenCalled()
    press()
  }
  await waitFor(() => expect(save).toHaveBeenCalledOnce())
  expect(save.mock.lastCall![0].body).toMatchObject({ p_fields: { isSerious: !was } })
})

test('whoever was hurt as well can still be added', async () => {
  const adel = { name: 'Adel', injury: 'Wrist', company: '', jobTitle: '' }
  const save = await show({ ...INCIDENT, injuredPersons: [adel] })
  fireEvent.click(screen.getByRole('button', { name: 'Add an injured person' }))
  // Place 0 is Adel's row, place 1 the one just added.
  fireEvent.change(screen.getAllByLabelText('Name')[1]!, { target: { value: 'Omar' } })
  press()
  await waitFor(() => expect(save).toHaveBeenCalledOnce())
  // The list is sent whole, with before as it was loaded. toMatchObject wants arrays of equal
  // length but lets { name: 'Omar' } pass over his blank fields.
  expect(save.mock.lastCall![0].body).toMatchObject({
    p_fields: { injuredPersons: [adel, { name: 'Omar' }], before: { injuredPersons: [adel] } },
  })
})

test('a report that was told the next morning gets the time of the accident', async () => {
  const save = await show(INCIDENT)
  const time = screen.getByLabelText(/^Time of the incident/)
  // With the time emptied there is none to store, so saving has to be barred.
  fireEvent.change(time, { target: { value: '' } })
  expect(screen.getByRole('button', { name: 'Save investigation' })).toHaveProperty('disabled', true)
  fireEvent.change(time, { target: { value: '2030-05-05T18:10' } })
  press()
  await waitFor(() => expect(save).toHaveBeenCalledOnce())
  // The field holds local time, and new Date reads a text without a zone as local, too, so this
  // holds in whatever zone the test runs.
  expect(save.mock.lastCall![0].body).toMatchObject({
    p_fields: { occurredAt: new Date('2030-05-05T18:10').toISOString() },
  })
})

test('an incident is not closed over an investigation that was typed and not saved', async () => {
  await show(INCIDENT)
  const close = screen.getByRole('button', { name: 'Close incident' })
  fireEvent.change(screen.getByLabelText(/^Closure note/), { target: { value: 'A rail was put up.' } })
  expect(close).toHaveProperty('disabled', false)
  fireEvent.change(screen.getByLabelText('Root cause'), { target: { value: 'There was no rail.' } })
  expect(close).toHaveProperty('disabled', true)
  expect(screen.getByText('Save the investigation before closing.')).toBeTruthy()
  press()
  // onChanged does nothing here and the incident stays as it was, so it is the save itself that
  // has to release the button.
  await waitFor(() => expect(close).toHaveProperty('disabled', false))
})

// Missing days are doubtful for LOST_TIME but not for MEDICAL_TREATMENT; 9 days are doubtful for
// MEDICAL_TREATMENT but not for OCCUPATIONAL_ILLNESS, which is one of GRAVE_CLASSES.
test.each([
  ['LOST_TIME', null, /^No lost work days are entered/],
  ['LOST_TIME', 3, null],
  ['MEDICAL_TREATMENT', null, null],
  ['MEDICAL_TREATMENT', 9, /does not count as a lost-time injury/],
  ['OCCUPATIONAL_ILLNESS', 9, null],
] as const)(
  'whoever closes "%s" with %s lost days reads what is hardly true',
  async (classification, lostDays, read) => {
    await show({ ...INCIDENT, classification, lostDays })
    // The dot matches a space as well as the hyphen of "lost-time injury", so one query finds
    // either warning.
    const doubts = screen.queryAllByText(/[Ll]ost.(work days are|time injury)/, {
      selector: 'strong, span, p',
    })
    // Comparing the whole list also fails when both warnings show at once.
    expect(doubts.map(({ textContent }) => textContent)).toEqual(read ? [expect.stringMatching(read)] : [])
  },
)
