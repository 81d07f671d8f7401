import { LabelSheet, type Label } from '@/documents/LabelSheet'
import { makePdf } from '@/documents/pdf'
import { QrCard } from '@/documents/QrCard'

const ISSUER = 'NORVA Site Safety'

export interface QrCardInput {
  /** Whose or what the card is. */
  name: string
  /** A short line below the name. */
  code: string | null
  address: string
}

export const renderQrCardPdf = ({ name, code, address }: QrCardInput) =>
  makePdf(<QrCard issuer={ISSUER} name={name} code={code} address={address} />, name, 'CARD')

export const renderQrLabelSheetPdf = (labels: Label[]) =>
  makePdf(<LabelSheet issuer={ISSUER} labels={labels} />, 'QR', 'LABELS')
