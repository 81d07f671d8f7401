import { keepOnDevice, readFromDevice } from './deviceStorage'
import { announceTranslations } from './translation/translationChanges'

const AUTO_TRANSLATE_KEY = 'norva_site_safety_auto_translate'

/** Whether this device shows what others wrote in the other language as a machine translation. */
export const isAutoTranslateEnabled = () => readFromDevice(AUTO_TRANSLATE_KEY) !== 'off'

export function setAutoTranslateEnabled(enabled: boolean) {
  keepOnDevice(AUTO_TRANSLATE_KEY, enabled ? 'on' : 'off')
  announceTranslations()
}
