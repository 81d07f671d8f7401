import { codeText } from '@/core/codeText'
import { finder } from '@/core/finding'
import type { AssetListItem } from '../assetRecords'

const textsOf = ({ name, assetCode, serialNumber, typeName, typeNameAr, status }: AssetListItem) => [
  name,
  assetCode,
  serialNumber,
  typeName,
  typeNameAr,
  codeText('assets', 'status', status),
]

/** The assets whose name, code, serial number, type in either language or state holds the text. */
export function findAssets(assets: readonly AssetListItem[], search: string) {
  const isFound = finder(search)
  return assets.filter((asset) => isFound(textsOf(asset)))
}
