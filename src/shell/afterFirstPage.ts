import { lazy, type ComponentType } from 'react'

/** Leaves the first page the whole connection. */
const FIRST_PAGE_MS = 2000

const firstPage = new Promise((resolve) => setTimeout(resolve, FIRST_PAGE_MS))

const networkReturns = () =>
  new Promise((resolve) => window.addEventListener('online', resolve, { once: true }))

/**
 * A part of the frame that can wait: it is fetched when the first page has had its time. Without a network it stays away,
 * and the frame stands, with its emergency button.
 */
export const afterFirstPage = <Properties extends object>(load: () => Promise<ComponentType<Properties>>) =>
  lazy(async () => {
    await firstPage
    const part = await load()
      .catch(() => networkReturns().then(load))
      .catch((): ComponentType<Properties> => () => null)
    return { default: part }
  })
