/*
 * Checks two promises of the medical examinations page: a new examination starts from the worker's
 * last result, and restrictions are sent for translation while notes are not. Both tests gather
 * what the page sends in an array and compare it at the end.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react'
import { MemoryRouter } from 'react-router'
import { expect, test } from 'vitest'
import { showTo } from '@/testing/showTo'
import { MedicalExamsPage } from './MedicalExamsPage'

/**
 * The name serves as the worker's id too, so a test chooses a worker by the word it reads.
 * recordedAt repeats the examination date, so both dates give the same order.
 */
const exam = (id: string, examDate: string, result: string) => ({
  id,
  workerId: 'Omar',
  workerName: 'Omar',
  workerStatus: 'ACTIVE',
  examType: 'PERIODIC',
  examDate,
  result,
  recordedAt: examDate,
})

test('whoever was found unfit stays so until somebody says otherwise', async () => {
  const sent: unknown[] = []
  await showTo(
    { isOwner: true },
    <MemoryRouter>
      <MedicalExamsPage />
    </MemoryRouter>,
    {
      list_norva_site_safety_workers: ['Omar', 'Rami'].map((id) => ({ id, fullName: id, status: 'ACTIVE' })),
      list_norva_site_safety_medical_exams: [
        exam('1', '2026-01-01', 'FIT'),
        exam('2', '2026-03-01', 'UNFIT'),
      ],
      record_norva_site_safety_medical_exam: ({ body }: { body: { p_fields: object } }) => {
        sent.push(body.p_fields)
        return { examId: '3' }
      },
    },
  )
  fireEvent.click(await screen.findByRole('button', { name: 'Record a medical examination' }))
  // The options come with the loaded workers, and a select cannot take a value for which it has no
  // option yet.
  await screen.findByRole('option', { name: 'Omar' })
  // Omar was fit in January and unfit in March, so the later result counts; Rami has no
  // examination and starts as fit. Going back to Omar shows that the result follows each change of
  // worker.
  const shown = ['Omar', 'Rami', 'Omar'].map((worker) => {
    fireEvent.change(screen.getByLabelText('Worker'), { target: { value: worker } })
    return screen.getByLabelText<HTMLSelectElement>('Result').value
  })
  expect(shown).toEqual(['UNFIT', 'FIT', 'UNFIT'])
  const way = /fit again.*“Return to work”/
  expect(screen.queryByText(way)).toBeNull()
  fireEvent.change(screen.getByLabelText('Examination type'), { target: { value: 'SPECIAL' } })
  // getByText throws when nothing matches, so this line is itself the check that the hint came
  // with the special type.
  screen.getByText(way)
  fireEvent.click(screen.getByRole('button', { name: 'Save' }))
  await waitFor(() => expect(sent).toMatchObject([{ result: 'UNFIT' }]))
})

test('restrictions are translated, and notes never leave', async () => {
  const sent: string[] = []
  await showTo(
    {},
    <MemoryRouter initialEntries={['/medical-exams?focus=1']}>
      <MedicalExamsPage />
    </MemoryRouter>,
    {
      list_norva_site_safety_medical_exams: [
        { ...exam('1', '2026-01-01', 'FIT_WITH_RESTRICTIONS'), restrictions: 'ممنوع السلالم', notes: 'صرع' },
      ],
      '/functions/v1/translate-texts': ({ body }: { body: { texts: string[] } }) => {
        sent.push(...body.texts)
        return { data: { translations: { 'ممنوع السلالم': 'No ladders' } } }
      },
    },
  )
  // The restriction stands both in the line about the entry and among its facts, hence findAll.
  await screen.findAllByText('No ladders')
  expect(screen.getByText('صرع')).toBeTruthy()
  // The exact list matters: a note among the texts, or the same restriction asked for twice, would
  // fail here.
  expect(sent).toEqual(['ممنوع السلالم'])
})
