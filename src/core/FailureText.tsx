import { useFailureText } from './messages/useFailureText'

/** A failure that happened earlier, in the reader's language. What just happened belongs into an `ErrorMessage`. */
export function FailureText({ children }: { children: string }) {
  return <bdi>{useFailureText(children)}</bdi>
}
