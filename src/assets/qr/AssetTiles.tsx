import { type ReactNode, useRef } from 'react'
import { useBlankHeight } from '@/ui/useBlankHeight'
import type { AssetListItem } from '../assetRecords'
import styles from './AssetTile.module.css'

/** Fills whole lines of up to six tiles. */
const GROUP = 60
/** Roughly, with three tiles beside each other. */
const GROUP_HEIGHT = 20 * 160

interface AssetTilesProps {
  assets: AssetListItem[]
  renderTile: (asset: AssetListItem) => ReactNode
}

/** Tiles beside each other, of which there may be thousands: those far from the window are left out. */
export const AssetTiles = ({ assets, renderTile }: AssetTilesProps) => (
  <div className={styles.groups}>
    {Array.from({ length: Math.ceil(assets.length / GROUP) }, (_, place) => (
      <TileGroup
        key={place}
        isFirst={place === 0}
        assets={assets.slice(place * GROUP, (place + 1) * GROUP)}
        renderTile={renderTile}
      />
    ))}
  </div>
)

function TileGroup({ assets, renderTile, isFirst }: AssetTilesProps & { isFirst: boolean }) {
  const element = useRef<HTMLDivElement>(null)
  const height = useBlankHeight(element, { height: GROUP_HEIGHT, startsShown: isFirst })
  return (
    <div ref={element} className={styles.grid} style={height ? { height } : undefined}>
      {height === 0 && assets.map(renderTile)}
    </div>
  )
}
