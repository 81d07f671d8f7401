import { textIn } from '@/core/translations'
import { BASELINE_SOURCES_AR } from './catalogue/baselineSourcesAr'
import type { GovernedParameter } from './governedParameters'

/** The law or standard behind a baseline, with its value. */
export const baselineSourceText = ({ key, baselineSource }: GovernedParameter, language: string) =>
  textIn(language, baselineSource, BASELINE_SOURCES_AR[key])
