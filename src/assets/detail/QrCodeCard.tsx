/*
 * Shows the asset's active QR code, with a card to print and ways to replace or revoke it, or a
 * button to issue one if there is none. The code is loaded here and not taken from the page's
 * file, so issuing, replacing and revoking read only the code again. Progress and errors go
 * through the page's shared action.
 */
import { useTranslation } from 'react-i18next'
import { formatShortDate } from '@/core/formatShortDate'
import { useLoaded } from '@/core/useLoaded'
import { QrCodeOnPage } from '@/documents/QrCodeOnPage'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Card } from '@/ui/Card'
import { Note } from '@/ui/Note'
import { NotLoaded } from '@/ui/NotLoaded'
import { TextField } from '@/ui/TextField'
import { useFields } from '@/ui/useFields'
import { baseNameOf } from '../documents/paperTexts'
import { buildQrUrl, qrCodeService, saveQrCard, type QrToken } from '../qrCodes'
import type { AssetCardProps } from './LoadedAsset'
import styles from './QrCodeCard.module.css'

/** Where no code can be printed, none is shown either: a phone would open itself. */
function addressOf(token: string) {
  try {
    // Building the address may throw. The result is then null, which leaves out the picture but
    // keeps the rest of the card.
    return buildQrUrl(token)
  } catch {
    return null
  }
}

type ActiveCodeProps = AssetCardProps & { code: QrToken; onChanged: () => Promise<void> }

function ActiveCode({ file: { asset }, action, code, onChanged }: ActiveCodeProps) {
  const { t, i18n } = useTranslation('assetPages')
  const { values, field, change } = useFields({ qrReason: '' })
  // Replacing and revoking need a reason. Trimming turns one made of spaces into an empty string,
  // which keeps both buttons disabled, and the trimmed text is what gets sent.
  const reason = values.qrReason.trim()
  const address = addressOf(code.token)

  // After a replacement this component stays in place with the new code, so its field would keep
  // the old reason. Emptying it makes the next change ask for a new one.
  async function handleChanged() {
    change({ qrReason: '' })
    await onChanged()
  }
  // Shared by replace and revoke. Printing goes without done, because it leaves the code as it is.
  const manner = { failed: t('actionError'), done: handleChanged }

  return (
    <>
      <div className={styles.code}>
        {address && (
          <div role="img" aria-label={t('qr.imageAlt', { name: asset.name })} className={styles.picture}>
            <QrCodeOnPage text={address} size={180} />
          </div>
        )}
        <div>
          <Note>
            {t('qr.activeSince')} {formatShortDate(code.createdAt, i18n.language)}. {t('qr.explain')}
          </Note>
          <Button
            loading={action.busy === 'card'}
            onClick={() =>
              action.run(
                'card',
                () =>
                  saveQrCard(
                    { name: asset.name, code: asset.assetCode, token: code.token },
                    `${baseNameOf(asset)}-qr-card.pdf`,
                  ),
                { failed: t('actionError') },
              )
            }
          >
            {t('qr.printCard')}
          </Button>
        </div>
      </div>
      <TextField {...field('qrReason')} label={t('detail.reason')} />
      <ButtonRow areApart>
        <Button
          variant="ghost"
          disabled={!reason}
          loading={action.busy === 'replace'}
          onClick={() => action.run('replace', () => qrCodeService.replace(code.qrAssetId, reason), manner)}
        >
          {t('qr.replace')}
        </Button>
        <Button
          variant="danger"
          disabled={!reason}
          loading={action.busy === 'revoke'}
          onClick={() => action.run('revoke', () => qrCodeService.revoke(code.qrAssetId, reason), manner)}
        >
          {t('qr.revoke')}
        </Button>
      </ButtonRow>
    </>
  )
}

/** The code on the asset's label. */
export function QrCodeCard(props: AssetCardProps) {
  const { t } = useTranslation('assetPages')
  const { file, action } = props
  // Loads again when the page turns to another asset.
  const code = useLoaded(() => qrCodeService.getActive('EQUIPMENT', file.asset.id), [file.asset.id])
  // A new code is offered only when the reading has ended without a code and without a failure. If
  // a pending or failed reading counted as none, one could issue a code for an asset that already
  // has one.
  return (
    <Card folds="closed" title={t('qr.title')}>
      {code.value && <ActiveCode {...props} code={code.value} onChanged={code.reload} />}
      {code.failure && <NotLoaded onTryAgain={code.reload}>{t('unread')}</NotLoaded>}
      {!code.value && !code.failure && !code.loading && (
        <>
          <Note>{t('qr.none')}</Note>
          <div>
            <Button
              loading={action.busy === 'issue'}
              onClick={() =>
                action.run('issue', () => qrCodeService.issue('EQUIPMENT', file.asset.id), {
                  failed: t('actionError'),
                  done: code.reload,
                })
              }
            >
              {t('qr.generate')}
            </Button>
          </div>
        </>
      )}
    </Card>
  )
}
