/*
 * Checks that the English and Arabic guides have the same structure, and that searching the page
 * shows and unfolds just the sections with a match.
 */
import { fireEvent, render, screen } from '@testing-library/react'
import { MemoryRouter } from 'react-router'
import { expect, test } from 'vitest'
import arabic from '@/locales/ar'
import english from '@/locales/en'
import { HelpPage } from './HelpPage'

/**
 * Compares ids and numbers of topics, since the names differ between languages.
 */
const shapeOf = ({ sections }: typeof english.help) =>
  sections.map(({ id, items }) => `${id} ${items.length}`)

test('the guide is the same in both languages, topic by topic', () => {
  expect(shapeOf(arabic.help)).toEqual(shapeOf(english.help))
  // A fixed total, to be changed whenever a topic is added or removed.
  expect(english.help.sections.flatMap(({ items }) => items)).toHaveLength(114)
  for (const { items } of [...english.help.sections, ...arabic.help.sections]) {
    // HelpPage uses the name as the key of a topic, so it must be unique within its section.
    expect(new Set(items.map(({ name }) => name)).size).toBe(items.length)
  }
})

const search = (value: string) => fireEvent.change(screen.getByRole('searchbox'), { target: { value } })

/** The sections on the page, folded ones in brackets. */
const shownSections = () =>
  [...document.querySelectorAll('details')].map(({ id, open }) => (open ? id : `(${id})`)).join(' ')

test('a search leaves what it finds, unfolded', () => {
  render(<HelpPage />, { wrapper: MemoryRouter })
  // Without a search only the first section is open.
  expect(shownSections()).toMatch(/^help-start \(help-assistant\) .* \(help-activities\)$/)
  // The spaces and capitals check that neither affects the result.
  search(' ROLL call ')
  expect(shownSections()).toBe('help-incidents help-admin')
  search('Respirable')
  expect(shownSections()).toBe('help-activities')
  search('no such thing')
  expect(shownSections()).toBe('')
  // getByText throws when nothing matches, so these two lines are checks too; the contact card
  // stays even without results.
  screen.getByText('No matching results.')
  screen.getByText('Contact')
})
