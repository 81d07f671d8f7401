/*
 * Shows one competency requirement: its title, scope, criteria, renewal and basis, with a badge
 * for what happens when it is not met. It holds no state; editing and showing the workers who miss
 * it are left to the callbacks it is given.
 */
import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import { textIn } from '@/core/translations'
import { TranslatedText } from '@/core/TranslatedText'
import { DotLine } from '@/ui/DotLine'
import { Emphasis } from '@/ui/Emphasis'
import { Line } from '@/ui/Lines'
import { LinkButton } from '@/ui/LinkButton'
import { Note } from '@/ui/Note'
import { StatusBadge } from '@/ui/StatusBadge'
import type { CompetencyRequirement } from '../workerRecords'
import styles from './competence.module.css'
import { criteriaOf } from './criteriaOf'

interface RequirementLineProps {
  requirement: CompetencyRequirement
  /** None for who may not change it. */
  onEdit?: () => void
  onShowMissing: () => void
}

/**
 * Turns the scope into words. Permit types and activities are codes with translations, while other
 * scopes use the label that came with the requirement, or the bare key when the label is null or
 * undefined. A job title without a label thus shows as it was typed.
 */
function scopeOf({ scopeType, scopeKey, scopeLabel }: CompetencyRequirement) {
  if (scopeType === 'PERMIT_TYPE') return codeText('permits', 'type', scopeKey)
  if (scopeType === 'ACTIVITY') return codeText('policies', 'activity', scopeKey)
  return scopeLabel ?? scopeKey
}

export function RequirementLine({ requirement, onEdit, onShowMissing }: RequirementLineProps) {
  // The permits and policies texts are used through codeText in scopeOf, not through this t.
  const { t, i18n } = useTranslation(['workforce', 'permits', 'policies', 'common'])
  // The link to the missing workers appears from a count of 1; comparing with 0 hands on false
  // where the bare number would hand on 0.
  const { effect, renewalMonths, workersMissing, basis } = requirement
  // BLOCK takes the badge status REJECTED and another effect PENDING, though the label still names
  // the effect. An inactive requirement stays in view with the same style as a withdrawn
  // credential.
  return (
    <Line
      name={textIn(i18n.language, requirement.titleEn, requirement.titleAr)}
      end={
        <StatusBadge status={effect === 'BLOCK' ? 'REJECTED' : 'PENDING'}>
          {t(`req.effect.${effect}`)}
        </StatusBadge>
      }
    >
      <div className={requirement.active ? undefined : styles.over}>
        <strong>{textIn(i18n.language, requirement.titleEn, requirement.titleAr)}</strong>
        <br />
        <DotLine>
          <>
            {t(`req.scope.${requirement.scopeType}`)}: <bdi>{scopeOf(requirement)}</bdi>
          </>
          {criteriaOf(requirement)}
          {renewalMonths && t('req.renew', { count: renewalMonths })}
          {workersMissing > 0 && (
            <LinkButton onClick={onShowMissing}>
              <Emphasis tone="danger">{t('req.missing', { count: workersMissing })}</Emphasis>
            </LinkButton>
          )}
          {onEdit && <LinkButton onClick={onEdit}>{t('common:edit')}</LinkButton>}
        </DotLine>
        {basis && (
          <Note>
            {t('req.basis')}: <TranslatedText text={basis} />
          </Note>
        )}
      </div>
    </Line>
  )
}
