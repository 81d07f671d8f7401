import { readFileSync } from 'node:fs'
import type { Page } from 'playwright-core'

/** Words with which packages that read or write documents describe themselves. */
const DOCUMENT = /\b(pdf|xlsx?|excel|spreadsheet|docx|zip|qr|barcode|screenshot)\b/i

/** What each built script is made of, as the build has noted it. */
const readContents = (): Record<string, string[]> =>
  JSON.parse(readFileSync('dist/local/contents.json', 'utf8'))

/** Every script that the page has asked for, with its compressed size in KiB and when it was asked for. */
export const scriptsOf = (page: Page) =>
  page.evaluate(() =>
    performance
      .getEntriesByType('resource')
      .map((entry) => entry as PerformanceResourceTiming)
      .filter(({ name }) => /\.(m?js|wasm)$/.test(name))
      .map(({ name, encodedBodySize, startTime }) => ({
        file: new URL(name).pathname.slice(1),
        size: encodedBodySize / 1024,
        startTime,
      })),
  )

export type Script = Awaited<ReturnType<typeof scriptsOf>>[number]

/** The source files that went into these scripts. */
function sourcesOf(scripts: Script[]): string[] {
  const contents = readContents()
  return scripts.flatMap(({ file }) => {
    if (!contents[file]) throw new Error(`The build does not know the script ${file}.`)
    return contents[file]
  })
}

function isForDocuments(folder: string) {
  const { description = '', keywords = [] } = JSON.parse(readFileSync(`${folder}/package.json`, 'utf8'))
  return DOCUMENT.test([description, ...keywords].join(' '))
}

/** Packages for documents among these scripts, each by what it says of itself. */
export function documentPackages(scripts: Script[]): string[] {
  const folders = sourcesOf(scripts).flatMap(
    (source) => /^.*node_modules\/(?:@[^/]+\/)?[^/]+/.exec(source) ?? [],
  )
  return [...new Set(folders)].filter(isForDocuments).map((folder) => folder.replace(/^.*node_modules\//, ''))
}

/** The files with texts of this language among these scripts. */
export const textsIn = (language: string, scripts: Script[]) =>
  sourcesOf(scripts).filter(
    (source) => source.includes(`/locales/${language}/`) || source.endsWith(`.${language}.json`),
  )
