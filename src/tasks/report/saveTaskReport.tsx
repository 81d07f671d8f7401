import { makePdf } from '@/documents/pdf'
import { saveFile } from '@/documents/saveFile'
import { TaskReport, type TaskReportProps } from './TaskReport'

const fileNameOf = (title: string) => `${title.replace(/[^\w-]+/g, '_')}.pdf`

export async function saveTaskReport(report: TaskReportProps) {
  const { title } = report.task
  saveFile(await makePdf(<TaskReport {...report} />, title), fileNameOf(title))
}
