import { qrCodeService, saveQrCard } from '@/assets/qrCodes'
import type { Worker } from '../workerRecords'

/** What the card says under the worker's name, and what its file is called. */
export const cardTexts = ({ id, workerCode, jobTitle, employerName }: Worker) => ({
  code: [workerCode, jobTitle, employerName].filter(Boolean).join(' · ') || null,
  fileName: `worker-card-${workerCode || id.slice(0, 8)}.pdf`,
})

/** Saves the card that a worker carries. It keeps its code, however often it is printed. */
export async function saveWorkerCard(worker: Worker) {
  const issued = await qrCodeService.issue('WORKER', worker.id)
  if (!issued.success) return issued
  const { code, fileName } = cardTexts(worker)
  return saveQrCard({ name: worker.fullName, code, token: issued.data.token }, fileName)
}
