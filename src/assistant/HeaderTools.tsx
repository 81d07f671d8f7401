/*
 * Shows the header's tool buttons and the tool that is open. A single state value names that tool,
 * so opening one closes another, and search and assistant can hand over to the emergency dialog by
 * setting it. Search can also pass a question to the assistant. Ctrl+K or Cmd+K opens the search
 * from anywhere in the window.
 */
import { Images, ScanQrCode, Search, Sparkles } from 'lucide-react'
import { useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { whenOpened } from '@/core/fetchedParts'
import { EmergencyDialog } from '@/shell/EmergencyDialog'
import { ToolButtons } from '@/ui/ToolButtons'

const QuickSearch = whenOpened(async () => (await import('./search/QuickSearch')).QuickSearch)
const QrScanDialog = whenOpened(async () => (await import('./scan/QrScanDialog')).QrScanDialog)
const AssistantPanel = whenOpened(async () => (await import('./panel/AssistantPanel')).AssistantPanel)

/** The header's tools. Each is fetched when it is first opened. */
export function HeaderTools() {
  const { t } = useTranslation('shell')
  const navigate = useNavigate()
  const [open, setOpen] = useState<'search' | 'scan' | 'assistant' | 'emergency' | null>(null)
  // Is not set back, so the panel stays mounted and closing only turns its open property false.
  const [hasAssistant, setHasAssistant] = useState(false)
  const [question, setQuestion] = useState('')
  const close = () => setOpen(null)
  const reportEmergency = () => setOpen('emergency')

  // The listener is added once, yet sees the current tool, because it reads it through the
  // function given to setOpen.
  useEffect(() => {
    const handleKey = (event: KeyboardEvent) => {
      // The code names the physical key, so the shortcut also works with an Arabic layout, where
      // that key types another letter.
      if (!(event.ctrlKey || event.metaKey) || event.code !== 'KeyK') return
      // Keeps the browser from using the shortcut itself, even when the open tool stays as it is.
      event.preventDefault()
      // Whoever is reporting an emergency keeps what they have typed.
      setOpen((now) => (now === 'emergency' ? now : 'search'))
    }
    window.addEventListener('keydown', handleKey)
    return () => window.removeEventListener('keydown', handleKey)
  }, [])

  // Called without a question it sets an empty one, so a question handed over earlier is not
  // passed again.
  function openAssistant(about = '') {
    setQuestion(about)
    setHasAssistant(true)
    setOpen('assistant')
  }

  return (
    <>
      <ToolButtons
        more={t('tools.more')}
        tools={[
          { label: t('tools.media'), icon: Images, onPress: () => void navigate('/media') },
          { label: t('tools.scan'), icon: ScanQrCode, onPress: () => setOpen('scan') },
          { label: t('tools.search'), keys: 'Ctrl+K', icon: Search, onPress: () => setOpen('search') },
          { label: t('tools.assistant'), icon: Sparkles, onPress: () => openAssistant() },
        ]}
      />
      {open === 'search' && (
        <QuickSearch onClose={close} onAsk={openAssistant} onEmergency={reportEmergency} />
      )}
      {open === 'scan' && <QrScanDialog onClose={close} />}
      {/* Once opened it stays, with its conversation. */}
      {hasAssistant && (
        <AssistantPanel
          open={open === 'assistant'}
          onClose={close}
          onEmergency={reportEmergency}
          initialQuery={question}
        />
      )}
      <EmergencyDialog isOpen={open === 'emergency'} onClose={close} />
    </>
  )
}
