import type { GivenSource } from '../shared/ai/keepOutput.ts'
import type { Reader } from '../shared/ai/reader.ts'

// What is found for a question, as a model is given it: each with a short name that it cites.

interface Finding extends GivenSource {
  id: string
  text: string
}

interface Titled {
  title: string
  titleAr: string | null
}

/** What the database knows on a subject, as `0892_knowledge.sql` answers it. */
export interface Knowledge {
  hazards: (Titled & { code: string; severity: number | null; controls: Titled[] })[]
  factorHazards: (Titled & { code: string; controls: Titled[] })[]
  requirements: (Titled & { id: string; issuer: string | null; url: string | null })[]
  policies: { clause: string | null; text: string }[]
  library: { hazard: string; controls: string | null }[]
}

/** A record that was found by its name, its number or a word. */
export interface Hit {
  kind: string
  id: string
  title: string
  subtitle: string | null
}

const LONGEST_LABEL = 120

/** All that was found for a question so far. */
export class Findings {
  readonly all: Finding[] = []
  readonly records: (Hit & { name: string })[] = []

  constructor(private readonly reader: Reader) {}

  addKnowledge({ hazards, factorHazards, requirements, policies, library }: Knowledge) {
    const wordsOf = ({ title, titleAr }: Titled) => (this.reader === 'ar' && titleAr) || title
    for (const hazard of [...hazards, ...factorHazards]) {
      const controls = hazard.controls.map(wordsOf).join('; ')
      this.add('HAZARD', wordsOf(hazard), `Controls: ${controls}`, { code: hazard.code })
    }
    for (const one of requirements) {
      const title = wordsOf(one)
      this.add('REQUIREMENT', title.split(': ')[0]!, title, { url: one.url ?? `/references/${one.id}` })
    }
    for (const { clause, text } of policies) {
      this.add('COMPANY_POLICY', [clause, text].filter(Boolean).join(' '), text)
    }
    for (const { hazard, controls } of library) this.add('PAST_ASSESSMENT', hazard, `Controls: ${controls}`)
  }

  addRecords(hits: Hit[]) {
    for (const hit of hits) {
      if (this.records.some(({ id }) => id === hit.id)) continue
      this.records.push({ ...hit, name: `R${this.records.length + 1}` })
    }
  }

  private add(kind: string, title: string, text: string, more: Partial<Finding> = {}) {
    if (this.all.some((known) => known.kind === kind && known.text === text && known.title === title)) return
    const label = title.length > LONGEST_LABEL ? `${title.slice(0, LONGEST_LABEL)}…` : title
    this.all.push({ id: `S${this.all.length + 1}`, kind, title: label, text, cited: false, ...more })
  }

  /** As the model reads them. */
  asMaterial() {
    return {
      sources: this.all.map(({ id, kind, title, text }) => ({ id, kind, title, text })),
      records: this.records.map(({ name, kind, title, subtitle }) => ({ id: name, kind, title, subtitle })),
    }
  }
}
