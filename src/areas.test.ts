import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path/posix'
import { expect, test } from 'vitest'

const isTest = (file: string) => file.includes('.test.')

/** The tree is the only list of the areas. It goes from the roof to the ground. */
const [, tree] = readFileSync('docs/architecture.md', 'utf8').match(/^src\/.*\n((?: {2}.*\n)+)/m)!
const AREAS = [...tree!.matchAll(/^ {2}([\w.]+)/gm)].map(([, area]) => area!)
const placeOf = (path: string) => AREAS.indexOf(path.split('/')[0]!)

/** Every path that is quoted counts, whoever asks for it: code, a type, a style or what is fetched later. */
const importsOf = (file: string) =>
  [...readFileSync(`src/${file}`, 'utf8').matchAll(/['"`(](@|\.\.?)\/([^'"`)\s]+)/g)].map(([, start, path]) =>
    start === '@' ? path! : join(file, '..', start!, path!),
  )

test('the tree in docs/architecture.md names every area', () => {
  expect(AREAS.toSorted()).toEqual(
    readdirSync('src')
      .filter((name) => !isTest(name))
      .toSorted(),
  )
})

test('an area imports none that stands above it in that tree', () => {
  const files = readdirSync('src', { recursive: true, encoding: 'utf8' })
    .map((file) => file.replaceAll('\\', '/'))
    .filter((file) => /\.(tsx?|css)$/.test(file) && !isTest(file))
  const upwards = files.flatMap((file) =>
    importsOf(file)
      .filter((path) => placeOf(path) < placeOf(file))
      .map((path) => `${file} imports ${path}`),
  )
  expect(upwards).toEqual([])
})
