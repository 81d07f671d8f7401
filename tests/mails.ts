/*
 * Finds the newest mail to one address among the text files in the application's mails folder.
 */
import { readdir, readFile } from 'node:fs/promises'
import { join } from 'node:path'
import { application } from './application'

/** What the newest mail to this address says. */
export async function readMail(to: string): Promise<string> {
  const folder = join(application.dataFolder, 'mails')
  // An unreadable folder counts as empty, and the order of file names stands for age.
  const names = (await readdir(folder).catch(() => [])).toSorted()
  const mails = await Promise.all(names.map((name) => readFile(join(folder, name), 'utf8')))
  const newest = mails.findLast((mail) => mail.startsWith(`To: ${to}\n`))
  if (!newest) throw new Error(`No mail to ${to}`)
  return newest
}
