/*
 * Lays out one classification for reading: the SIF verdict first, then the severities, event,
 * control and rationale, then a line on who proposed and reviewed it. It holds no state and makes
 * no calls; everything comes from the given record, with codes turned into text by translation
 * keys.
 */
import { useTranslation } from 'react-i18next'
import { formatMoment } from '@/core/formatMoment'
import { TranslatedText } from '@/core/TranslatedText'
import { DotLine } from '@/ui/DotLine'
import { Emphasis } from '@/ui/Emphasis'
import { Facts } from '@/ui/Facts'
import { Note } from '@/ui/Note'
import type { SifClassification } from './sifRepository'

/** A classification, and who answers for it. */
export function SifFacts({ sif }: { sif: SifClassification }) {
  const { t, i18n } = useTranslation('sif')
  // The nullable or possibly empty values, each of which decides whether its part is filled. The
  // involvement shows up once: beside the control code when there is one, otherwise under its own
  // label. With a control and FAILED it joins the control's line, and the separate fact gets
  // false.
  const { materialUnwantedEvent, criticalControlCode, controlInvolvement, reviewedByName } = sif
  // Accepts null because reviewedAt has no value before a review; it is only formatted when a
  // reviewer's name is present.
  const at = (moment: string | null) => formatMoment(moment, i18n.language, 'short')
  return (
    <>
      {sif.sifPotential ? <Emphasis tone="danger">{t('sifYes')}</Emphasis> : <strong>{t('sifNo')}</strong>}
      <Facts
        facts={[
          [t('actual'), t(`severity.${sif.actualSeverity}`)],
          [t('potential'), t(`severity.${sif.potentialSeverity}`)],
          [t('mue'), materialUnwantedEvent && <TranslatedText text={materialUnwantedEvent} />],
          [
            t('control'),
            criticalControlCode && (
              <DotLine>
                {criticalControlCode}
                {controlInvolvement && t(`involvement.${controlInvolvement}`)}
              </DotLine>
            ),
          ],
          [
            t('involvementLabel'),
            !criticalControlCode && controlInvolvement && t(`involvement.${controlInvolvement}`),
          ],
          [t('rationale'), <TranslatedText key="rationale" text={sif.rationale} />, true],
        ]}
      />
      <Note>
        <DotLine>
          {t('proposedBy', { name: sif.proposedByName, at: at(sif.proposedAt) })}
          {reviewedByName && (
            <>
              {t('reviewedBy', { name: reviewedByName, at: at(sif.reviewedAt) })}:{' '}
              <TranslatedText text={sif.reviewNote} />
            </>
          )}
          {sif.policyVersion}
        </DotLine>
      </Note>
    </>
  )
}
