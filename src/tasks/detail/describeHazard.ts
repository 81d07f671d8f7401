import { textIn } from '@/core/translations'
import type { TaskHazard } from '../taskRepository'

/** A hazard or a control in the reader's language, as far as it is stored in it. */
export const describeHazard = (
  { title, titleAr, description, descriptionAr }: TaskHazard,
  language: string,
) => ({
  title: textIn(language, title, titleAr),
  description: textIn(language, description, descriptionAr),
})
