import { useTranslation } from 'react-i18next'
import { openWhenReady } from '@/core/openWhenReady'
import { LinkButton } from '@/ui/LinkButton'
import { workforceRepository } from '../workforceRepository'

/** Opens a stored paper in a window of its own. */
export function OpenFile({ path }: { path: string }) {
  const { t } = useTranslation('workforce')
  return (
    <LinkButton onClick={() => openWhenReady(() => workforceRepository.fileUrl(path))}>
      {t('open')}
    </LinkButton>
  )
}
