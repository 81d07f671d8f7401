import type { ServiceResult } from './serviceResult'

/** A decision was refused because somebody else has changed its record since it was read. */
export const isUnseen = ({ success, message }: ServiceResult<unknown>) =>
  !success && /^someone else has just changed this/i.test(message ?? '')
