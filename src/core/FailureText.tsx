import { useFailureText } from './messages/useFailureText'

/** Why something failed, in the user's language. */
export const FailureText = ({ children }: { children: string }) => <bdi>{useFailureText(children)}</bdi>
