import { lazy, type ComponentType } from 'react'
import { fetchLater, fetchNow } from './fetching'

const networkReturns = () =>
  new Promise((resolve) => window.addEventListener('online', resolve, { once: true }))

type Load<Properties> = () => Promise<ComponentType<Properties>>

/** Without a network the part stays away, and the frame stands, with its emergency button. */
const part = <Properties extends object>(load: Load<Properties>) =>
  lazy(async () => ({
    default: await load()
      .catch(() => networkReturns().then(load))
      .catch((): ComponentType<Properties> => () => null),
  }))

/** A tool that somebody opens: it is fetched at once. */
export const whenOpened = <Properties extends object>(load: Load<Properties>) => part(() => fetchNow(load))

/** A part of the frame that can wait: it is fetched when the first page is there. */
export const afterFirstPage = <Properties extends object>(load: Load<Properties>) =>
  part(() => fetchLater(load))
