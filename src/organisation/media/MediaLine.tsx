import { Trash2 } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { formatShortDate } from '@/core/formatShortDate'
import { openWhenReady } from '@/core/openWhenReady'
import { AskingButton } from '@/ui/AskingButton'
import { DotLine } from '@/ui/DotLine'
import { Line } from '@/ui/Lines'
import { LinkButton } from '@/ui/LinkButton'
import { Note } from '@/ui/Note'
import { attachmentsRepository, type LibraryFile } from '../attachmentsRepository'

interface MediaLineProps {
  item: LibraryFile
  isRemoving: boolean
  /** None for who may not remove it. */
  onRemove?: () => void
}

export function MediaLine({ item, isRemoving, onRemove }: MediaLineProps) {
  const { t, i18n } = useTranslation(['media', 'common'])
  const { title, url, path, fileKind, bucket, by, at } = item
  const open = () =>
    openWhenReady(() => attachmentsRepository.openUrl(url ?? path ?? '', fileKind, bucket ?? undefined))
  return (
    <Line
      end={
        onRemove && (
          <AskingButton
            size="sm"
            variant="ghost"
            asks={`${t('remove')}: ${title}`}
            loading={isRemoving}
            onClick={onRemove}
          >
            <Trash2 size={14} aria-hidden />
            {t('remove')}
          </AskingButton>
        )
      }
    >
      <LinkButton onClick={open}>
        <bdi>{title}</bdi>
      </LinkButton>
      <Note>
        <DotLine>
          {t(`common:attachments.kind.${fileKind}`)}
          <bdi>{by ?? '—'}</bdi>
          {formatShortDate(at, i18n.language)}
        </DotLine>
      </Note>
    </Line>
  )
}
