import { useTranslation } from 'react-i18next'
import { useAuth } from './auth'

/** A record in which several people may write. */
export interface WrittenRecord {
  createdBy: string
  /** Who has written in it, each with the moment of their last change. It goes back with a decision, as it came. */
  seen: Readonly<Record<string, string>>
}

/** What somebody is asked before they judge a record in which they have written, for an `AskingButton`. */
export function useAskOfWriter({ createdBy, seen }: WrittenRecord): string | false {
  const { t } = useTranslation('common')
  const me = useAuth().profile?.id ?? ''
  return (me === createdBy || me in seen) && t('ownWords')
}
