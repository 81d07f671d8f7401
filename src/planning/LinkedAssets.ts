import { afterPage } from '@/core/fetchedParts'

/** The machines of a method statement or an assessment, at the end of its page. */
export const LinkedAssets = afterPage(
  async () => (await import('@/assets/LinkedAssetsCard')).LinkedAssetsCard,
)
