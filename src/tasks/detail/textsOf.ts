import { isArabic } from '@/core/translations'
import type { TaskHazard } from '../taskRepository'

/** A hazard or a control in the reader's language, as far as it is stored in it. */
export const textsOf = ({ title, titleAr, description, descriptionAr }: TaskHazard, language: string) =>
  isArabic(language)
    ? { title: titleAr || title, description: descriptionAr || description }
    : { title, description }
