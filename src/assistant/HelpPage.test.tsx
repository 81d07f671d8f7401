import { fireEvent, render, screen } from '@testing-library/react'
import { MemoryRouter } from 'react-router'
import { expect, test } from 'vitest'
import { switchLanguage } from '@/core/translations'
import arabic from '@/locales/ar/help.json'
import english from '@/locales/en/help.json'
import { HelpPage } from './HelpPage'

test('the guide is the same in both languages, topic by topic', () => {
  const shape = ({ sections }: typeof english) => sections.map(({ id, items }) => `${id} ${items.length}`)
  expect(shape(arabic)).toEqual(shape(english))
  expect(english.sections.flatMap(({ items }) => items)).toHaveLength(114)
  for (const { items } of [...english.sections, ...arabic.sections]) {
    expect(new Set(items.map(({ name }) => name)).size).toBe(items.length)
  }
})

test('a search leaves what it finds, unfolded', async () => {
  render(<HelpPage />, { wrapper: MemoryRouter })
  const folds = () =>
    [...document.querySelectorAll('details')].map(({ id, open }) => (open ? id : `(${id})`)).join(' ')
  const search = (text: string) =>
    fireEvent.change(screen.getByRole('searchbox'), { target: { value: text } })
  expect(folds()).toMatch(/^help-start \(help-assistant\) .* \(help-activities\)$/)
  search(' ROLL call ')
  expect(folds()).toBe('help-incidents help-admin')
  search('Respirable')
  expect(folds()).toBe('help-activities')
  search('no such thing')
  expect(folds()).toBe('')
  screen.getByText('No matching results.')
  screen.getByText('Contact')
  await switchLanguage('ar')
})
