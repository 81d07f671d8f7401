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
  const wanted = search.trim().toLowerCase()
  return assets.filter((asset) => textsOf(asset).some((text) => text?.toLowerCase().includes(wanted)))
}
