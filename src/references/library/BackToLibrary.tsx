/*
 * Draws the button that leads back to the list at its fixed address, so it does not depend on
 * which page was visited before.
 */
import { ArrowLeft } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import directions from '@/ui/directions.module.css'
import { Button } from '@/ui/Button'

export function BackToLibrary() {
  const { t } = useTranslation('references')
  const navigate = useNavigate()
  return (
    <Button variant="ghost" onClick={() => navigate('/references')}>
      <ArrowLeft size={16} aria-hidden className={directions.mirrored} />
      {t('backToList')}
    </Button>
  )
}
