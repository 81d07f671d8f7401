/*
 * Makes an Excel workbook of an assessment in the browser and downloads it. A click loads the
 * builder and the translator, translates the assessment, fetches the organization's name, builds
 * the file and hands it over, in that order where one step needs the result of another. The shared
 * action tracks progress and reports failure.
 */
import { FileDown } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { isArabic } from '@/core/translations'
import type { useAction } from '@/core/useAction'
import { downloadBlob } from '@/documents/downloadBlob'
import { whileMaking } from '@/documents/whileMaking'
import { Button } from '@/ui/Button'
import { methodStatementRepository } from '../methodStatementRepository'
import type { RiskAssessment } from '../riskAssessmentRecords'
import type { SourceNames } from './useSourceNames'

interface WorkbookButtonProps {
  assessment: RiskAssessment
  names: SourceNames
  action: ReturnType<typeof useAction>
}

/** Hands an assessment out as a workbook in the reader's language. */
export function WorkbookButton({ assessment, names, action }: WorkbookButtonProps) {
  const { t, i18n } = useTranslation('methodStatements')
  const { methodStatementTitle, methodStatementVersion } = assessment

  async function downloadRiskAssessmentWorkbook() {
    const lang = isArabic(i18n.language) ? 'ar' : 'en'
    // Imported on demand, so the workbook code is fetched at the first click and not with the
    // page.
    const [{ buildRiskAssessmentXlsx }, { translateRiskAssessment }] = await Promise.all([
      import('../workbook/buildRiskAssessmentXlsx'),
      import('../workbook/translateRiskAssessment'),
    ])
    // Neither needs the other, so they run side by side; if one fails, no file is built.
    const [{ translated, isTranslated }, organizationName] = await Promise.all([
      translateRiskAssessment(assessment, lang),
      methodStatementRepository.organizationName(),
    ])
    const file = await buildRiskAssessmentXlsx(translated, {
      t,
      lang,
      names,
      organizationName,
      isTranslated,
    })
    // Characters that file systems refuse become underscores, one for each run of them: "Lift A/B"
    // gives "Lift A_B". An empty title becomes "ms".
    const title = (methodStatementTitle || 'ms').replace(/[\\/:*?"<>|]+/g, '_')
    downloadBlob(file, `risk-assessment-${title}-v${methodStatementVersion}.xlsx`)
  }

  // The key compared with busy must be the one given to run, or the button shows no progress.
  return (
    <Button
      variant="ghost"
      loading={action.busy === 'excel'}
      onClick={() =>
        action.run('excel', () => whileMaking(downloadRiskAssessmentWorkbook), { failed: t('saveError') })
      }
    >
      <FileDown size={16} aria-hidden />
      {t('xlsx.download')}
    </Button>
  )
}
