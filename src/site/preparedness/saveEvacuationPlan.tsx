/*
 * Turns a plan into a pdf in the browser and hands it over as a download, all within whileMaking.
 */
import { now } from '@/core/clock'
import { whileMaking } from '@/documents/whileMaking'
import type { EmergencyDrill, EmergencyPlan } from '@/registers/siteRecords'

/**
 * Runs of other characters become one underscore, letters of any script stay: `Quay 3 / North`
 * gives `evacuation-plan-Quay_3_North.pdf`. The cut at 60 spares the ending.
 */
const fileNameOf = (title: string) =>
  `evacuation-plan-${title.replace(/[^\p{L}\p{M}\p{Nd}_-]+/gu, '_').slice(0, 60)}.pdf`

/** Saves a plan as it is hung up on site. */
export const saveEvacuationPlan = (plan: EmergencyPlan, drills: EmergencyDrill[], organization: string) =>
  whileMaking(async () => {
    // Loaded on demand, so nobody fetches the pdf code before asking for a pdf.
    const [{ EvacuationPlanDocument }, { makePdf }, { downloadBlob }] = await Promise.all([
      import('./EvacuationPlanDocument'),
      import('@/documents/pdf'),
      import('@/documents/downloadBlob'),
    ])
    const content = (
      <EvacuationPlanDocument
        plan={plan}
        drills={drills.filter(({ planId }) => planId === plan.id)}
        organization={organization}
        madeAt={new Date(now())}
      />
    )
    downloadBlob(await makePdf(content, plan.title), fileNameOf(plan.title))
  })
