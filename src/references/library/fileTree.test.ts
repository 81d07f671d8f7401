/*
 * Checks how buildFileTree groups, orders, counts and searches files. The tree is drawn as
 * indented lines with the number of files in each node, so that one comparison covers labels,
 * nesting, order and countFiles at once.
 */
import { beforeAll, expect, test } from 'vitest'
import { fetchTexts } from '@/core/translations'
import type { LibraryFile } from '@/organisation/attachmentsRepository'
import { buildFileTree, countFiles, type FileTreeNode } from './fileTree'

/**
 * Makes a complete file with an id of its own; a test names only the fields that matter to it. By
 * default it has neither group nor record.
 */
const file = (about: Partial<LibraryFile>): LibraryFile => ({
  id: crypto.randomUUID(),
  family: 'EQUIPMENT',
  group: null,
  groupAr: null,
  record: null,
  recordAr: null,
  recordId: null,
  title: 'certificate.pdf',
  path: null,
  url: null,
  fileKind: 'DOCUMENT',
  bucket: 'task-evidence',
  by: null,
  at: '2026-01-01',
  ...about,
})

/**
 * Two files share the record name Crane 4 but have different record ids, so they must stay two
 * nodes. A dash as group has to land under No group.
 */
const FILES = [
  file({ family: 'TASK', group: 'LIFTING', record: 'Lift the generator', recordId: '1' }),
  file({ group: 'Cranes', groupAr: 'أوناش', record: 'Crane 4', recordAr: 'ونش 4', recordId: '4' }),
  file({ group: 'Cranes', groupAr: 'أوناش', record: 'Crane 4', recordId: '5' }),
  file({ group: '—' }),
  file({ family: 'MEDIA', group: 'Posters', title: 'Helmets on' }),
  file({ family: 'REFERENCES', group: 'LAW', record: 'Labour Law', recordId: '2' }),
  file({ family: 'SPACESHIP' }),
]

/** The tree as lines, each with its number of files. */
const draw = (nodes: Iterable<FileTreeNode>, indent = ''): string[] =>
  [...nodes].flatMap((node) => [
    `${indent}${node.label} ${countFiles(node)}`,
    ...draw(node.children.values(), `${indent}  `),
  ])

// Labels are looked up in these two sets of texts, so they must be loaded before a tree is built.
beforeAll(() => Promise.all([fetchTexts('references'), fetchTexts('policies')]))

test('files stand under their section, group and record; media have no record, and unknown sections are left out', () => {
  expect(draw(buildFileTree(FILES, '', 'en'))).toEqual([
    'Legal and technical references 1',
    '  Law 1',
    '    Labour Law 1',
    'Safety assets 3',
    '  Cranes 2',
    '    Crane 4 1',
    '    Crane 4 1',
    '  No group 1',
    '    — 1',
    'Task analysis 1',
    '  Lifting Operations 1',
    '    Lift the generator 1',
    'Media center 1',
    '  Posters 1',
  ])
})

test.each([
  [' HELMETS ', ['Media center 1', '  Posters 1']],
  ['ونش', ['Safety assets 1', '  أوناش 1', '    ونش 4 1']],
  ['nothing like it', []],
])('searching for "%s" keeps what holds it', (search, tree) => {
  // Only one file has an Arabic record name that holds the second search word, hence the count of
  // 1. The section labels stay English, because buildFileTree does not pass its language to
  // codeText.
  expect(draw(buildFileTree(FILES, search, 'ar'))).toEqual(tree)
})
