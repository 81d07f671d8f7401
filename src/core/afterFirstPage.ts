import { lazy, type ComponentType } from 'react'

/** Leaves the first page the whole connection. */
const FIRST_PAGE_MS = 2000

const firstPage = new Promise((resolve) => setTimeout(resolve, FIRST_PAGE_MS))

const networkReturns = () =>
  new Promise((resolve) => window.addEventListener('online', resolve, { once: true }))

type Load<Properties> = () => Promise<ComponentType<Properties>>

/** A tool that somebody opens: it is fetched at once. Without a network it stays away, and the frame stands, with its emergency button. */
export const whenOpened = <Properties extends object>(load: Load<Properties>) =>
  lazy(async () => ({
    default: await load()
      .catch(() => networkReturns().then(load))
      .catch((): ComponentType<Properties> => () => null),
  }))

/** A part of the frame that can wait: it is fetched when the first page has had its time. */
export const afterFirstPage = <Properties extends object>(load: Load<Properties>) =>
  whenOpened(() => firstPage.then(load))
