/*
 * Binds a select field to the theme context. The options come from THEMES, which is why the picked
 * value can be cast to Theme.
 */
import { useTranslation } from 'react-i18next'
import { SelectField } from '@/ui/SelectField'
import { THEMES, useTheme, type Theme } from '../theme'

export function ThemeSelect() {
  const { t } = useTranslation('shell')
  const { theme, setTheme } = useTheme()
  return (
    <SelectField
      label={t('themeLabel')}
      name="user-menu-theme"
      value={theme}
      options={THEMES.map((value) => ({ value, label: t(`theme.${value}`) }))}
      onChange={(event) => setTheme(event.target.value as Theme)}
    />
  )
}
