import type { ReactNode } from 'react'
import { Link } from 'react-router'
import { useTranslation } from 'react-i18next'
import { reasonText } from '@/core/reasonText'
import { isPermitsOnlyRole } from '@/core/roles'
import { textIn } from '@/core/translations'
import { useShownTexts } from '@/core/useShownTexts'
import { Notice } from '@/ui/Notice'
import { isOver, type PermitWarning, toneOf } from '../permitRecords'
import { NumberDoubts } from '../typeData/NumberDoubts'
import { warningText } from '../warningText'
import { KnownLines } from './KnownPlaces'
import type { PermitPart } from './PermitCard'

/** They matter to whoever sends or signs at this moment. */
const TO_SIGNERS = ['EMERGENCY', 'COLD_PERMIT_ENDS', 'NO_WORKER_CHOSEN', 'NO_PROJECT_CHOSEN']

function Warning({ warning }: { warning: PermitWarning }) {
  const typed = textIn(useTranslation().i18n.language, warning.typed, warning.typedAr)
  const shown = useShownTexts(typed ? reasonText(typed).split(' · ') : [])
  return warningText(typed ? { ...warning, name: shown.join(' · ') } : warning)
}

interface WarningsProps extends PermitPart {
  isSigned?: boolean
  /** What can be done about signatures under something else. */
  onOutdated?: ReactNode
}

/** What stops no permit, and must not be overlooked: on its card, and before somebody signs that work may go on. */
export function Warnings({ permit, page, isSigned, onOutdated }: WarningsProps) {
  const { t } = useTranslation(['permits', 'methodStatements'])
  const warnings = permit.warnings.filter(({ code }) => isSigned || !TO_SIGNERS.includes(code))
  const mayOpen = !isPermitsOnlyRole(page.me?.roleKey, page.me?.isOwner)
  const tone = toneOf(warnings)
  const doubts = !isOver(permit.status) && (
    <NumberDoubts
      type={permit.permitType}
      details={permit.details}
      projectId={permit.projectId}
      isOnCard={!isSigned}
    />
  )
  return (
    <>
      {/* What is wrong with numbers is red, and stands below nothing harmless. */}
      {tone === 'warning' && doubts}
      {warnings.length > 0 && (
        <Notice tone={tone}>
          <ul>
            {warnings.map((warning) =>
              warning.code === 'KNOWN_PLACES' ? (
                <KnownLines key={JSON.stringify(warning)} known={warning} />
              ) : (
                <li key={JSON.stringify(warning)}>
                  <Warning warning={warning} /> {warning.code === 'SIGNED_OTHERWISE' && onOutdated}
                  {warning.code === 'STATEMENT_REPLACED' && mayOpen && (
                    <Link to={`/method-statements/${warning.id}`}>
                      {t('methodStatements:nextVersionLink')}
                    </Link>
                  )}
                </li>
              ),
            )}
          </ul>
        </Notice>
      )}
      {tone === 'danger' && doubts}
    </>
  )
}
