/*
 * Maps the FIGURES list to a band of tiles, reading each value from kpis. The chosen filter
 * belongs to the parent, which hears of a press through onFilter.
 */
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { Tile } from '@/ui/Tile'
import { TileBand } from '@/ui/TileBand'
import type { AssetKpis } from '../assetRecords'
import { FIGURES } from './figures'

interface AssetFiguresProps {
  /** None while they are on their way. */
  kpis: AssetKpis | null
  filter: string | null
  onFilter: (filter: string) => void
}

/** What the register amounts to. Most figures narrow it to what they count. */
export function AssetFigures({ kpis, filter, onFilter }: AssetFiguresProps) {
  const { t } = useTranslation('assetPages')
  const navigate = useNavigate()
  return (
    <TileBand>
      {FIGURES.map(({ key, icon, read, tone, filter: counted, page }) => {
        // A page wins over a filter. The comparison is with undefined because '' is a filter too,
        // the one that shows everything.
        const open = page ? () => navigate(page) : counted !== undefined && (() => onFilter(counted))
        // Null until kpis arrive, which shows as '…'. A 0 is shown as 0, but without its tone.
        const value = kpis && read(kpis)
        return (
          <Tile
            key={key}
            icon={icon}
            value={value ?? '…'}
            label={t(`kpis.${key}`)}
            tone={value ? tone : 'none'}
            onClick={open || undefined}
            isChosen={counted ? counted === filter : undefined}
          />
        )
      })}
    </TileBand>
  )
}
