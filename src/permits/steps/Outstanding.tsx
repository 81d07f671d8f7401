import { Fragment } from 'react'
import { useTranslation } from 'react-i18next'
import { TranslatedText } from '@/core/TranslatedText'
import { Notice } from '@/ui/Notice'
import type { Permit } from '../permitRecords'

/** What whoever handed the work back, or took it over, has last written for the next one. An empty field ends nothing. */
export function Outstanding({ permit: { handback, handovers, handbackNote } }: { permit: Permit }) {
  const { t } = useTranslation('permits')
  const lines = {
    hazards: handovers.findLast(({ hazards }) => hazards)?.hazards,
    outstanding: [...handovers, handback].findLast((told) => told?.outstandingActions)?.outstandingActions,
    note: handbackNote,
  }
  const names = (['hazards', 'outstanding', 'note'] as const).filter((name) => lines[name])
  return (
    names.length > 0 && (
      <Notice tone="warning">
        {names.map((name) => (
          <Fragment key={name}>
            <strong>{t(`form.${name}`)}</strong>
            <TranslatedText text={lines[name]} />
          </Fragment>
        ))}
      </Notice>
    )
  )
}
