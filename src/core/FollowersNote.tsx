import { useTranslation } from 'react-i18next'
import { Note } from '@/ui/Note'
import { useAuth } from './auth'
import { isSupervising } from './roles'

/** For records that wait for those who supervise: tells everybody else who they are. */
export function FollowersNote() {
  const { t } = useTranslation()
  const { profile } = useAuth()
  return isSupervising(profile) ? null : <Note>{t('followers')}</Note>
}
