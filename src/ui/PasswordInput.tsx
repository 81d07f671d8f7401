import { Eye, EyeOff } from 'lucide-react'
import { useState, type ComponentProps } from 'react'
import { useTranslation } from 'react-i18next'
import { inputClasses } from './inputClasses'

/** A password that its typist can look at; gloves and small keys make mistakes. */
export function PasswordInput({ className, ...input }: ComponentProps<'input'>) {
  const { t } = useTranslation('common')
  const [isShown, setShown] = useState(false)
  const action = t(isShown ? 'hidePassword' : 'showPassword')
  const Icon = isShown ? EyeOff : Eye
  return (
    <div className={inputClasses.passwordWrapper}>
      <input
        {...input}
        type={isShown ? 'text' : 'password'}
        autoCapitalize="none"
        spellCheck={false}
        className={`${className} ${inputClasses.passwordInput}`}
      />
      <button
        type="button"
        className={inputClasses.revealToggle}
        tabIndex={-1}
        disabled={input.disabled}
        aria-label={action}
        title={action}
        onClick={() => setShown(!isShown)}
      >
        <Icon size={16} aria-hidden />
      </button>
    </div>
  )
}
