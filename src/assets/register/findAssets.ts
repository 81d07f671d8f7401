import { finder } from '@/core/finding'
import type { AssetListItem } from '../assetRecords'

const textsOf = ({ name, assetCode, serialNumber, typeName, typeNameAr }: AssetListItem) => [
  name,
  assetCode,
  serialNumber,
  typeName,
  typeNameAr,
]

/** The assets whose name, code, serial number or type, in either language, holds the text. */
export function findAssets(assets: readonly AssetListItem[], search: string) {
  const isFound = finder(search)
  return assets.filter((asset) => isFound(textsOf(asset)))
}
