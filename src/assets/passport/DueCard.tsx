/*
 * Shows one asset's inspection dates and status from its passport and, only where calibration is
 * required, the same for calibration plus a short list of calibrations made. The component keeps
 * no state: everything shown is worked out from the passport on each render. Its one way out is
 * onOpen, which gets the file path of a certificate whose button is pressed.
 */
import { useTranslation } from 'react-i18next'
import { formatShortDate } from '@/core/formatShortDate'
import { TranslatedText } from '@/core/TranslatedText'
import { Button } from '@/ui/Button'
import { Card } from '@/ui/Card'
import { DotLine } from '@/ui/DotLine'
import { DueIndicator } from '@/core/DueIndicator'
import { Facts, type Fact } from '@/ui/Facts'
import { Line, Lines } from '@/ui/Lines'
import { StatusBadge } from '@/ui/StatusBadge'
import type { AssetDocumentPackage } from '../assetRecords'

/** The newest ones say what somebody on site wants to know. */
const SHOWN_CALIBRATIONS = 5

interface DueCardProps {
  passport: AssetDocumentPackage
  onOpen: (path: string) => void
}

/** When the asset was inspected and calibrated last, and when it is due again. */
export function DueCard({ passport, onOpen }: DueCardProps) {
  const { t, i18n } = useTranslation(['assetPages', 'assets'])
  const { inspection, calibration, inspections } = passport
  const date = (value: string | null) => formatShortDate(value, i18n.language)
  // The first entry is taken as the last inspection and nothing here sorts, so the list has to
  // arrive newest first. With an empty list this is undefined and the card shows a dash.
  const latest = inspections[0]
  // A missing result becomes the key maintenance.result.null, so the translations need an entry of
  // that name.
  const resultOf = (result: typeof calibration.lastResult) => t(`maintenance.result.${result ?? 'null'}`)

  // Built on every render but spread into the facts only when calibration is required. The CAL_
  // prefix keeps these badges apart from the INSP_ ones: a status FAILED becomes CAL_FAILED.
  const calibrationFacts: Fact[] = [
    [
      t('maintenance.lastCalibration'),
      calibration.lastCalibratedAt ? (
        <DotLine>
          {date(calibration.lastCalibratedAt)}
          {resultOf(calibration.lastResult)}
        </DotLine>
      ) : (
        '—'
      ),
    ],
    [
      t('maintenance.nextCalibration'),
      <DueIndicator compact key="due" last={calibration.lastCalibratedAt} due={calibration.nextDueAt} />,
    ],
    [
      t('maintenance.calibrationStatusLabel'),
      <StatusBadge key="status" status={`CAL_${calibration.status}`}>
        {t(`maintenance.calibrationStatus.${calibration.status}`)}
      </StatusBadge>,
    ],
  ]

  // Of eight calibrations the list shows the first five in the order received. The path is
  // asserted non-null inside onClick because TypeScript drops the check made outside the callback.
  return (
    <Card title={t('maintenance.title')}>
      <Facts
        facts={[
          [
            t('maintenance.lastInspection'),
            latest ? (
              <DotLine>
                {date(latest.inspectedAt)}
                {t(`assets:result.${latest.result}`)}
              </DotLine>
            ) : (
              '—'
            ),
          ],
          [
            t('maintenance.nextInspection'),
            inspection.required ? (
              <DueIndicator compact last={inspection.lastInspectedAt} due={inspection.nextDueAt} />
            ) : (
              '—'
            ),
          ],
          [
            t('maintenance.inspectionStatusLabel'),
            <StatusBadge key="status" status={`INSP_${inspection.status}`}>
              {t(`maintenance.inspectionStatus.${inspection.status}`)}
            </StatusBadge>,
          ],
          ...(calibration.required ? calibrationFacts : []),
        ]}
      />
      {calibration.required && passport.calibrations.length > 0 && (
        <Lines>
          {passport.calibrations.slice(0, SHOWN_CALIBRATIONS).map((made) => (
            <Line
              key={made.id}
              end={
                made.certificateFilePath && (
                  <Button size="sm" variant="ghost" onClick={() => onOpen(made.certificateFilePath!)}>
                    {t('maintenance.openCertificate')}
                  </Button>
                )
              }
            >
              <DotLine>
                {date(made.calibratedAt)}
                {resultOf(made.result)}
                {made.providerName}
                {made.certificateNumber}
              </DotLine>
              <TranslatedText as="div" text={made.notes} />
            </Line>
          ))}
        </Lines>
      )}
    </Card>
  )
}
