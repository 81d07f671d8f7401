import { HeaderTools } from '@/assistant/HeaderTools'
import { AppLayout } from '@/shell/AppLayout'

/** The frame, with what other areas place in it. */
export function SignedInFrame() {
  return <AppLayout tools={<HeaderTools />} />
}
