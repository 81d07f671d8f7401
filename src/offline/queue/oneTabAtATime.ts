import { deleteDB, openDB } from 'idb'

/** Lets one tab do this work while the others wait for their turn. A tab that is killed lets go at once. */
export function oneTabAtATime<T>(name: string, work: () => Promise<T>): Promise<T> {
  // Browsers give locks to secure addresses only.
  return 'locks' in navigator ? navigator.locks.request(name, work) : whileHoldingDatabase(name, work)
}

/**
 * Whoever creates the empty database of this name holds it. Others must delete it before they can create it again, and
 * browsers make a deletion wait until nobody has the database open any more.
 */
async function whileHoldingDatabase<T>(name: string, work: () => Promise<T>): Promise<T> {
  for (;;) {
    let isCreator = false
    const database = await openDB(name, 1, { upgrade: () => void (isCreator = true) })
    try {
      if (isCreator) return await work()
    } finally {
      database.close()
    }
    await deleteDB(name)
  }
}
