/*
 * Turns each of the three papers into a PDF under a translated title. The titles come from i18next
 * directly, because these are plain functions and cannot use the hook.
 */
import i18next from 'i18next'
import { makePdf } from '@/documents/pdf'
import { AssetPassport, type AssetPassportProps } from './AssetPassport'
import { ExaminationReport, type ExaminationReportProps } from './ExaminationReport'
import { InspectionReport, type InspectionReportProps } from './InspectionReport'

export const renderAssetPassportPdf = (props: AssetPassportProps) =>
  makePdf(<AssetPassport {...props} />, i18next.t('assetPages:pdf.passportTitle'))

export const renderInspectionReportPdf = (props: InspectionReportProps) =>
  makePdf(<InspectionReport {...props} />, i18next.t('assetPages:pdf.inspectionReportTitle'))

/**
 * Drops "(PDF)" from the title just as the report's own heading does, so change both together.
 */
export const renderExaminationReportPdf = (props: ExaminationReportProps) =>
  makePdf(
    <ExaminationReport {...props} />,
    i18next.t('hseRegisters:asset.thoroughReport').replace(/\s*\(PDF\)/, ''),
  )
