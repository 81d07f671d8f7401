/*
 * Passes changed rows on to the browsers that subscribed to them. A notification on `live_rows`
 * queues a pass, which takes the waiting changes, pairs each with the subscriptions it concerns
 * and asks the database, in batches, what each subscriber may see of the row. Only what comes back
 * is sent. `start` has to run first, as it loads the published tables against which changes are
 * matched.
 */
import { setImmediate as nextTurn } from 'node:timers/promises'
import type { Local } from '../http.ts'
import type { Caller } from '../postgres/database.ts'
import { callerWith } from '../tokens.ts'
import { type Change, keyOf, questionFor, readAgain, takeChanges } from './changes.ts'
import type { Channel, Connection } from './connection.ts'
import { concerns, type Subscription } from './subscription.ts'
import { type PublishedTable, publishTables } from './tables.ts'

/** One subscription of one channel of one browser. */
interface Listener {
  connection: Connection
  channel: Channel
  subscription: Subscription
}

interface Announcement extends Listener {
  change: Change
  table: PublishedTable
}

/** How many are read in one go, while every other request waits for the database. */
const AT_ONCE = 50

/** Tells subscribers what changed, in the order in which it did. */
export class Announcer {
  readonly connections = new Set<Connection>()
  tables: PublishedTable[] = []
  private work = Promise.resolve()

  constructor(private readonly local: Local) {}

  async start(): Promise<void> {
    const { database } = this.local
    this.tables = await publishTables(database)
    await database.postgres.listen('live_rows', () => {
      // Passes are chained so that a later one cannot overtake an earlier one. The catch keeps the
      // chain resolved, or one failed pass would stop all that follow.
      this.work = this.work
        .then(() => this.announceChanges())
        .catch((error) => console.error('Live rows could not be told:', error))
    })
  }

  private async announceChanges(): Promise<void> {
    // Taking deletes the changes, so a second notification about the same ones finds nothing.
    const changes = await takeChanges(this.local.database)
    const listeners = this.listeners()
    const announcements = changes.flatMap((change) => this.announcementsOf(change, listeners))
    // 120 announcements go out as 50, 50 and 20.
    for (let done = 0; done < announcements.length; done += AT_ONCE) {
      await this.announce(announcements.slice(done, done + AT_ONCE))
      await nextTurn()
    }
  }

  private listeners(): Listener[] {
    const channels = [...this.connections].flatMap((connection) =>
      [...connection.channels.values()].map((channel) => ({ connection, channel })),
    )
    // A browser with two channels of three subscriptions each yields six listeners, each with a
    // message of its own.
    return channels.flatMap(({ connection, channel }) =>
      channel.subscriptions.map((subscription) => ({ connection, channel, subscription })),
    )
  }

  private announcementsOf(change: Change, listeners: Listener[]): Announcement[] {
    const table = this.tables.find((known) => known.schema === change.schema && known.table === change.table)
    if (!table) return []
    return listeners
      .filter(({ subscription }) => concerns(subscription, change, table))
      .map((listener) => ({ ...listener, change, table }))
  }

  private async announce(announcements: Announcement[]): Promise<void> {
    // The token is checked at each announcement, since it may have been renewed or have ended
    // after the channel was joined.
    const heard = announcements.flatMap((announcement) => {
      const caller = this.callerOn(announcement.channel)
      return caller ? [{ ...announcement, caller }] : []
    })
    const asking = heard.filter(({ change }) => change.type !== 'DELETE')
    const questions = asking.map(({ caller, change, table, subscription }) =>
      questionFor(caller, change, table, subscription.wish.filter),
    )
    const answers = await readAgain(this.local.database, questions).catch(() => undefined)
    // One whose filter never ends must not keep an alarm from the others.
    if (!answers && asking.length > 1) {
      // Nothing of the batch was sent yet, so all of it is repeated, deletions included. Alone, an
      // announcement asks at most one question, so this goes no deeper.
      for (const one of announcements) await this.announce([one])
      return
    }
    // The one question left failed by itself, so its browser loses the whole connection, with
    // every channel on it.
    if (!answers) return asking[0]?.connection.end()
    // Answers are matched by position, so `questions` must keep the order of `asking`.
    const records = new Map(asking.map((announcement, index) => [announcement, answers[index]]))
    heard.forEach((announcement) => {
      const { connection, channel, subscription, change, table } = announcement
      // A deleted row cannot be read again, so an empty record lets it pass the check below, while
      // null stops a row this caller may not see.
      const record = change.type === 'DELETE' ? {} : records.get(announcement)
      // Whoever left the channel meanwhile is told nothing more.
      if (!record || connection.channels.get(channel.topic) !== channel) return
      const data = describe(change, record, table)
      connection.send([null, null, channel.topic, 'postgres_changes'], { ids: [subscription.id], data })
    })
  }

  /** Nobody, once the token has ended. */
  private callerOn(channel: Channel): Caller | undefined {
    try {
      return callerWith(channel.token, this.local)
    } catch {
      return undefined
    }
  }
}

/** The change as the client library reads it. Of what a row was before, only the key is told. */
function describe(change: Change, record: object, table: PublishedTable) {
  return {
    schema: change.schema,
    table: change.table,
    type: change.type,
    commit_timestamp: change.committed_at.toISOString(),
    columns: table.columns.map(({ name, type }) => ({ name, type })),
    ...(change.type !== 'DELETE' && { record }),
    ...(change.type !== 'INSERT' && { old_record: keyOf(change, table) }),
    errors: null,
  }
}
