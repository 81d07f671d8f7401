import { tooOften } from './refusal.ts'

/** Lets no more than `most` tries through for each key within the time given, so that nobody guesses on and on. */
export class Tries {
  private readonly counted = new Map<string, { count: number; until: number }>()

  constructor(
    private readonly most: number,
    private readonly milliseconds: number,
  ) {}

  take(key: string): void {
    this.forgetEnded()
    const entry = this.counted.get(key) ?? { count: 0, until: Date.now() + this.milliseconds }
    if (entry.count >= this.most) {
      throw tooOften()
    }
    entry.count += 1
    this.counted.set(key, entry)
  }

  /** For a try that turned out to be no guess. */
  giveBack(key: string): void {
    const entry = this.counted.get(key)
    if (entry) entry.count -= 1
  }

  /** Entries stand in the order in which they end. */
  private forgetEnded() {
    for (const [key, { until }] of this.counted) {
      if (until > Date.now()) return
      this.counted.delete(key)
    }
  }
}
