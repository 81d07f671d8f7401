/*
 * Reads and changes what is linked to a permit: its zone, its chemicals and the check-ins of
 * somebody who works alone. Each method wraps named backend functions, with `call` for reading and
 * `act` for changing, and the class keeps no state. Results go back as they came, except in
 * `readSite`, which turns a failed part into an empty list.
 */
import { backendService } from '@/core/backendService'
import { ok } from '@/core/serviceResult'
import { registersRepository } from '@/registers/registersRepository'
import type { Chemical } from '@/registers/siteRecords'

/** A chemical of the register that the work uses. */
export interface PermitChemical extends Pick<
  Chemical,
  'id' | 'name' | 'tradeName' | 'signalWord' | 'hazardStatements' | 'sdsPath'
> {
  pictograms: Chemical['ghsPictograms']
}

export interface PermitExtras {
  /**
   * Null while the permit has no zone; `setZone` takes null as well.
   */
  zoneId: string | null
  chemicals: PermitChemical[]
  /**
   * HELP can be read here, but `checkIn` below sends only OK.
   */
  checkins: { status: 'OK' | 'HELP'; at: string; by: string; note: string | null }[]
}

const backend = backendService({ unavailable: 'Service unavailable.', dropsStage: true })

/** What is kept beside a permit. */
class PermitExtrasService {
  read(permitId: string) {
    return backend.call<PermitExtras>('get_norva_site_safety_permit_extras', { p_permit_id: permitId })
  }

  /** What permits can be linked to. Whoever may not read it chooses from nothing. */
  async readSite() {
    // Both requests run at once, as neither needs the other.
    const [board, chemicals] = await Promise.all([
      backend.call<{ zones: { id: string; name: string; description: string | null; active: boolean }[] }>(
        'get_norva_site_safety_zone_board',
      ),
      registersRepository.listChemicals(),
    ])
    // Succeeds even when a part has no data: if the zones are refused and three chemicals arrive,
    // the caller gets no zones and three chemicals. Zones are not filtered, so an inactive one is
    // told by its `active` flag.
    return ok({ zones: board.data?.zones ?? [], chemicals: chemicals.data ?? [] })
  }

  setZone(permitId: string, zoneId: string | null) {
    return backend.act('set_norva_site_safety_permit_zone', { p_permit_id: permitId, p_zone_id: zoneId })
  }

  /**
   * One call both links and unlinks, as `isLinked` says.
   */
  linkChemical(permitId: string, chemicalId: string, isLinked: boolean) {
    return backend.act('link_norva_site_safety_permit_chemical', {
      p_permit_id: permitId,
      p_chemical_id: chemicalId,
      p_link: isLinked,
    })
  }

  checkIn(permitId: string, note: string) {
    return backend.act('check_in_norva_site_safety_lone_worker', {
      p_permit_id: permitId,
      p_status: 'OK',
      p_note: note,
    })
  }
}

export const permitExtrasService = new PermitExtrasService()
