import { ok, type ServiceResult } from './serviceResult'

/**
 * Opens an address that has to be asked for first. The new window opens with the press itself, because browsers refuse
 * one that comes later, and knows nothing of ours.
 */
export async function openWhenReady(ask: () => Promise<ServiceResult<string>>): Promise<ServiceResult> {
  const opened = window.open('', '_blank')
  if (opened) opened.opener = null
  const address = await ask()
  if (!address.success) {
    opened?.close()
    return address
  }
  if (opened) opened.location.replace(address.data)
  else window.open(address.data, '_blank', 'noopener,noreferrer')
  return ok()
}
