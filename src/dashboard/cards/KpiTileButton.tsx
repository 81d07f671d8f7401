import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { Tile } from '@/ui/Tile'
import type { DashboardData } from '../fetchDashboard'
import { formatFigure } from './figures'
import { ICONS } from './icons'
import { valueOfTile, type KpiTile } from './kpiTiles'

/** Leads to what it counts. */
export function KpiTileButton({ tile, data }: { tile: KpiTile; data: DashboardData }) {
  const { t } = useTranslation('dashboard')
  const navigate = useNavigate()
  const value = valueOfTile(tile, data)
  return (
    <Tile
      icon={ICONS[tile.icon]}
      value={value === null ? '—' : formatFigure(value)}
      label={t(`kpi.${tile.key}`)}
      tone={value ? tile.tone : 'none'}
      onClick={() => navigate(tile.page)}
    />
  )
}
