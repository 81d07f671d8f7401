/*
 * Renders the report to a PDF and downloads it under a name made from the task's title.
 */
import { makePdf } from '@/documents/pdf'
import { downloadBlob } from '@/documents/downloadBlob'
import { TaskReport, type TaskReportProps } from './TaskReport'

/**
 * Letters, marks and digits of any script stay, and each run of other characters becomes one
 * underscore: `Lift: Bay 3/4` gives `Lift_Bay_3_4.pdf`.
 */
const fileNameOf = (title: string) => `${title.replace(/[^\p{L}\p{M}\p{Nd}_-]+/gu, '_')}.pdf`

export async function saveTaskReport(report: TaskReportProps) {
  const { title } = report.task
  downloadBlob(await makePdf(<TaskReport {...report} />, title), fileNameOf(title))
}
