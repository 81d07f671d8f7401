import { reasonText } from '@/core/reasonText'
import { TranslatedParts } from '@/core/TranslatedParts'

/** Why work was stopped. */
export const StopReason = ({ reason }: { reason: string }) => <TranslatedParts text={reasonText(reason)} />
