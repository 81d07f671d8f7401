import { TranslatedParts } from '@/core/TranslatedParts'
import { reasonText } from '../reasonText'

/** Why work was stopped. */
export const StopReason = ({ reason }: { reason: string }) => <TranslatedParts text={reasonText(reason)} />
