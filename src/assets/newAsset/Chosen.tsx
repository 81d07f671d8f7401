/*
 * Shows the name of the chosen entry in the reader's language beside a button that calls onChange,
 * with a dash in place of the name while the entry is undefined.
 */
import { useTranslation } from 'react-i18next'
import { textIn } from '@/core/translations'
import { Button } from '@/ui/Button'
import { Line, Lines } from '@/ui/Lines'
import type { AssetFamily } from '../assetRecords'

/** A step that is done, with the way back to it. */
export function Chosen({ entry, onChange }: { entry: AssetFamily | undefined; onChange: () => void }) {
  const { t, i18n } = useTranslation('assetPages')
  return (
    <Lines>
      <Line
        end={
          <Button variant="ghost" size="sm" onClick={onChange}>
            {t('newAsset.change')}
          </Button>
        }
      >
        <strong>{entry ? textIn(i18n.language, entry.name, entry.nameAr) : '—'}</strong>
      </Line>
    </Lines>
  )
}
