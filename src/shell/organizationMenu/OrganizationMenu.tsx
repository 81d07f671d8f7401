/*
 * Shows the organisation as a button and, once pressed, a panel with its code and status. Both
 * draw on a single load of the organisation and on the same logo, so a newly uploaded one changes
 * in both places at once. The upload runs from the owner's icon button through the hidden file
 * chooser to the service.
 */
import { Building2, ImageUp, LoaderCircle } from 'lucide-react'
import { useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { useLoaded } from '@/core/useLoaded'
import { FileChooser } from '@/ui/FileChooser'
import { IconButton } from '@/ui/IconButton'
import { PopupPanel } from '@/ui/PopupPanel'
import { StatusBadge } from '@/ui/StatusBadge'
import { organizationService } from '@/organisation/organizationService'
import styles from './OrganizationMenu.module.css'

/** The organisation's logo and name; its owner changes the logo here. */
export function OrganizationMenu() {
  const { t } = useTranslation('shell')
  // Without a profile nobody counts as the owner, so the upload button stays away until one is
  // there.
  const isOwner = useAuth().profile?.isOwner ?? false
  const trigger = useRef<HTMLButtonElement>(null)
  const chooser = useRef<HTMLInputElement>(null)
  const { value: organization } = useLoaded(() => organizationService.getCurrentOrganization())
  // The logo uploaded since the menu was mounted, or null. It goes before the loaded one, which is
  // not fetched again after an upload.
  const [newLogo, setNewLogo] = useState<string | null>(null)
  const [isOpen, setOpen] = useState(false)
  const [isUploading, setUploading] = useState(false)
  const logo = newLogo ?? organization?.logoUrl

  // Keeps the button disabled and its icon turning while the file is on its way. A failed upload
  // leaves the logo as it was.
  async function uploadLogo(file: File) {
    // The upload needs the organisation's id; a file chosen before that has loaded is dropped.
    if (!organization) return
    setUploading(true)
    const { success, data } = await organizationService.uploadLogo(organization.id, file)
    if (success) setNewLogo(data)
    setUploading(false)
  }

  // Drawn at 24 pixels in the button and at 44 in the panel. The alt text is empty because the
  // name stands beside it; without a logo a building takes its place.
  const picture = (size: number) =>
    logo ? (
      <img src={logo} alt="" width={size} height={size} className={styles.logo} />
    ) : (
      <Building2 size={size} aria-hidden />
    )

  return (
    <>
      <button
        ref={trigger}
        type="button"
        className={styles.trigger}
        title={organization?.name ?? t('companyLabel')}
        aria-label={organization ? `${t('companyLabel')}: ${organization.name}` : t('companyLabel')}
        aria-haspopup="dialog"
        aria-expanded={isOpen}
        onClick={() => setOpen(!isOpen)}
      >
        {picture(24)}
        <bdi className={styles.name}>{organization?.name}</bdi>
      </button>
      {isOpen && (
        <PopupPanel
          trigger={trigger}
          side="below"
          width={300}
          minHeight={200}
          label={t('companyLabel')}
          onClose={() => setOpen(false)}
        >
          <div className={styles.header}>
            {picture(44)}
            <div className={styles.who}>
              <strong>
                <bdi>{organization?.name}</bdi>
              </strong>
              <small>{organization?.organizationCode}</small>
            </div>
            {isOwner && (
              <IconButton
                small
                label={t('uploadLogoAction')}
                disabled={isUploading}
                onClick={() => chooser.current?.click()}
              >
                {isUploading ? (
                  <LoaderCircle size={18} aria-hidden className={styles.working} />
                ) : (
                  <ImageUp size={18} aria-hidden />
                )}
              </IconButton>
            )}
            <FileChooser ref={chooser} accept="image/*" onPick={([file]) => uploadLogo(file!)} />
          </div>
          <p className={styles.status}>
            {t('organizationStatusLabel')}
            <StatusBadge status={organization?.status}>{organization?.status}</StatusBadge>
          </p>
        </PopupPanel>
      )}
    </>
  )
}
