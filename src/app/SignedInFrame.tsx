import { HeaderTools } from '@/assistant/HeaderTools'
import { AppLayout } from '@/shell/AppLayout'
import { BUILT_PATHS } from './signedInPages'

/** The frame, with what other areas place in it. */
export function SignedInFrame() {
  return <AppLayout builtPaths={BUILT_PATHS} tools={<HeaderTools />} />
}
