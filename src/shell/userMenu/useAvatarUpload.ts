/*
 * Uploads a profile picture and gives its progress and last error to the caller. After a success,
 * `uploading` stays true until the profile has been refreshed; a new attempt first clears the
 * error of the one before.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { currentUserService } from '@/core/currentUserService'

export function useAvatarUpload() {
  const { t } = useTranslation('shell')
  const { profile, refreshProfile } = useAuth()
  const [uploading, setUploading] = useState(false)
  const [error, setError] = useState('')

  async function uploadAvatar(file: File) {
    if (!profile) return
    setError('')
    setUploading(true)
    const result = await currentUserService.uploadAvatar(profile.id, file)
    if (result.success) await refreshProfile()
    else setError(result.message || t('avatarUploadError'))
    setUploading(false)
  }

  return { uploading, error, uploadAvatar }
}
