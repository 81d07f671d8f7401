import { makePdf } from '@/documents/pdf'
import { QrCard } from '@/documents/QrCard'

export interface QrCardInput {
  /** Whose or what the card is. */
  name: string
  /** A short line below the name. */
  code: string | null
  address: string
}

export const renderQrCardPdf = ({ name, code, address }: QrCardInput) =>
  makePdf(<QrCard issuer="NORVA Site Safety" name={name} code={code} address={address} />, name, 'CARD')
