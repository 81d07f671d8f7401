/** A page's address. One that shows a single record, `/assets/:assetId` or `/permits?focus=`, is completed by its id. */
export const addressOf = (page: string, id = '') =>
  page.endsWith('=') ? page + id : page.replace(/:\w+$/, id)
