import { knowledgeCount, retrieveKnowledge } from '../ai/knowledge'
import { corrected } from '../matching/spelling'
import { subjectOf } from '../matching/spoken'

/** What the library knows on a subject, also when a letter of it is wrong or it is said as on site. */
export async function knowledgeOn(question: string) {
  const subject = subjectOf(question).join(' ')
  for (const said of new Set([`${question} ${subject}`, corrected(question)])) {
    const bundle = await retrieveKnowledge(said)
    if (bundle && knowledgeCount(bundle) > 0) return bundle
  }
  return null
}
