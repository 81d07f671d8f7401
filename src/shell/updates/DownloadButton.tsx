import { Download } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import { openDownloadUrl } from './updateService'

/** Waits for as long as this platform has no download. */
export function DownloadButton({ url }: { url: string | null }) {
  const { t } = useTranslation('shell')
  return (
    <Button disabled={!url} title={url ? undefined : t('update.noLink')} onClick={() => openDownloadUrl(url)}>
      <Download size={18} aria-hidden />
      {t('update.download')}
    </Button>
  )
}
