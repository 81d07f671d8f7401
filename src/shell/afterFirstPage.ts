import { lazy, type ComponentType } from 'react'

/** Leaves the first page the whole connection. */
const FIRST_PAGE_MS = 2000

const firstPage = new Promise((resolve) => setTimeout(resolve, FIRST_PAGE_MS))

/** A part of the frame that can wait: it is fetched when the first page has had its time. */
export const afterFirstPage = (load: () => Promise<ComponentType>) =>
  lazy(async () => {
    await firstPage
    return { default: await load() }
  })
