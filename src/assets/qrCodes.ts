import { backendService } from '@/core/backendService'
import { publicOrigin } from '@/core/publicOrigin'
import { downloadBlob } from '@/documents/downloadBlob'
import { whileMaking } from '@/documents/whileMaking'

/** What a QR code leads to. */
export type QrEntity = 'EQUIPMENT' | 'WORKER' | 'TASK'

export interface QrToken {
  /** Names the code when it is replaced or revoked. */
  qrAssetId: string
  token: string
  createdAt: string
}

/** What a printed code says: an address that any phone opens. Throws where no such address is known. */
export function buildQrUrl(token: string) {
  const origin = publicOrigin()
  if (!origin) throw new Error('QR codes cannot be printed from this device. Print them from a browser.')
  return `${origin}/qr/${token}`
}

/** Saves the card that somebody carries or that hangs on a machine: a name, a short line and the code. */
export const saveQrCard = (card: { name: string; code: string | null; token: string }, fileName: string) =>
  whileMaking(async () => {
    const address = buildQrUrl(card.token)
    const { renderQrCardPdf } = await import('./qr/renderQrCard')
    downloadBlob(await renderQrCardPdf({ ...card, address }), fileName)
  })

const backend = backendService({ unavailable: 'QR service unavailable.' })

class QrCodeService {
  /** The record's code, which it gets when it has none. */
  issue(type: QrEntity, id: string) {
    return backend.call<QrToken>('issue_norva_site_safety_qr_token', { p_entity_type: type, p_entity_id: id })
  }

  getActive(type: QrEntity, id: string) {
    return backend.call<QrToken | null>('get_norva_site_safety_active_qr', {
      p_entity_type: type,
      p_entity_id: id,
    })
  }

  /** A new code; labels with the old one lead nowhere from now on. */
  replace(qrAssetId: string, reason: string) {
    return backend.call<QrToken>('replace_norva_site_safety_qr_token', {
      p_qr_asset_id: qrAssetId,
      p_reason: reason,
    })
  }

  revoke(qrAssetId: string, reason: string) {
    return backend.call('revoke_norva_site_safety_qr_token', { p_qr_asset_id: qrAssetId, p_reason: reason })
  }

  resolve(token: string) {
    return backend.call<{ entityType: QrEntity; entityId: string }>('resolve_norva_site_safety_qr_token', {
      p_token: token,
    })
  }
}

export const qrCodeService = new QrCodeService()
