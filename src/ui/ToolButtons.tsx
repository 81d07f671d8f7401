import { Ellipsis, type LucideIcon } from 'lucide-react'
import { useRef, useState } from 'react'
import { IconButton } from './IconButton'
import { PopupPanel } from './PopupPanel'
import styles from './ToolButtons.module.css'

interface Tool {
  label: string
  /** The keys that do the same. */
  keys?: string
  icon: LucideIcon
  onPress: () => void
}

interface ToolButtonsProps {
  tools: Tool[]
  /** What the button is called behind which they fold. */
  more: string
}

/** The header's tools. Where the window has no room for all, they fold behind one button. */
export function ToolButtons({ tools, more }: ToolButtonsProps) {
  const trigger = useRef<HTMLButtonElement>(null)
  const [isOpen, setOpen] = useState(false)

  function handleChoice(tool: Tool) {
    setOpen(false)
    tool.onPress()
  }

  return (
    <>
      <div className={styles.row}>
        {tools.map(({ label, keys, icon: Icon, onPress }) => (
          <IconButton key={label} label={label} title={keys && `${label} (${keys})`} onClick={onPress}>
            <Icon size={20} aria-hidden />
          </IconButton>
        ))}
      </div>
      <IconButton
        ref={trigger}
        label={more}
        className={styles.more}
        aria-haspopup="dialog"
        aria-expanded={isOpen}
        onClick={() => setOpen(!isOpen)}
      >
        <Ellipsis size={20} aria-hidden />
      </IconButton>
      {isOpen && (
        <PopupPanel
          trigger={trigger}
          side="below"
          width={260}
          minHeight={200}
          label={more}
          onClose={() => setOpen(false)}
        >
          {tools.map((tool) => (
            <button key={tool.label} type="button" className={styles.line} onClick={() => handleChoice(tool)}>
              <tool.icon size={20} aria-hidden />
              {tool.label}
            </button>
          ))}
        </PopupPanel>
      )}
    </>
  )
}
