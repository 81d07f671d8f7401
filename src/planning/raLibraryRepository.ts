/*
 * Reads and changes the library of past assessments, from which hazards are taken over into a new
 * one. A file is imported as a source with its entries, the entries are listed in a language, and
 * a chosen hazard is added to a step of an assessment. Sources are read straight from their table,
 * while the rest goes through database functions with `p_` parameters. The class keeps no state of
 * its own, and one shared instance is exported.
 */
import { backendService, listOf } from '@/core/backendService'
import type { LanguageCode } from '@/core/translations'
import type { LibraryLine } from './pastAssessments/libraryLines'
import type { LibraryEntry } from './pastAssessments/matchPastAssessments'

/** Who takes over from a file: whoever brought it, or all colleagues. */
export type LibraryVisibility = 'PRIVATE' | 'ORGANIZATION'

/** An assessment of a past job, brought in from a file. */
export interface LibrarySource {
  id: string
  title: string
  projectName: string | null
  fileName: string | null
  visibility: LibraryVisibility
  createdBy: string
  createdAt: string
  archivedAt: string | null
  entryCount: number
}

/**
 * An import must name its project and its file, though a stored source may have null for both.
 */
interface LibraryImport extends Pick<LibrarySource, 'title' | 'visibility'> {
  projectName: string
  fileName: string
  entries: LibraryLine[]
}

/** A hazard to add to a step, with the source that it comes from. */
interface AddedRow {
  hazard: string
  personsExposed: string | null
  impact: string | null
  /**
   * `addRow` sends these four as initial severity, initial likelihood, final severity and final
   * likelihood, in this order. All are plain numbers, so the compiler would not notice two that
   * are swapped.
   */
  is: number
  il: number
  fs: number
  fl: number
  controls: string[]
  sourceNote: string
}

const backend = backendService({
  unavailable: 'Service unavailable.',
  refused: 'The request was not completed.',
})

class RaLibraryRepository {
  listSources() {
    // The aliases turn column names into the fields of `LibrarySource`. A field added to that type
    // must be added to this text too, or it will be missing at run time. Archived sources are not
    // filtered out here; `archivedAt` tells them apart.
    return backend.list<LibrarySource>((client) =>
      client
        .from('safety_ra_library_sources')
        .select(
          `id, title, projectName:project_name, fileName:file_name, visibility, createdBy:created_by, createdAt:created_at,
          archivedAt:archived_at, entryCount:entry_count`,
        )
        .order('created_at', { ascending: false }),
    )
  }

  importFile({ title, projectName, fileName, visibility, entries }: LibraryImport) {
    return backend.callOnce<{ sourceId: string; entries: number }>('import_norva_site_safety_ra_library', {
      p_title: title,
      p_project_name: projectName,
      p_file_name: fileName,
      p_visibility: visibility,
      p_entries: entries,
    })
  }

  updateSource(sourceId: string, visibility: LibraryVisibility, archive = false) {
    // Visibility goes along with each call, so whoever only wants to archive must pass the present
    // one as well. Without a third argument, `p_archive` is sent as false and not left out.
    return backend.act('update_norva_site_safety_ra_library_source', {
      p_source_id: sourceId,
      p_visibility: visibility,
      p_archive: archive,
    })
  }

  /** All hazards of past jobs that this person may take over. */
  listEntries(language: LanguageCode) {
    // `listOf` is handed over uncalled, with only its type fixed.
    return backend.call(
      'list_norva_site_safety_ra_library_entries',
      { p_lang: language },
      { gives: listOf<LibraryEntry> },
    )
  }

  addRow(riskAssessmentId: string, stepId: string, row: AddedRow) {
    return backend.callOnce<{ rowId: string }>('add_norva_site_safety_ra_row', {
      p_risk_assessment_id: riskAssessmentId,
      p_step_id: stepId,
      p_hazard: row.hazard,
      p_persons_exposed: row.personsExposed,
      p_impact: row.impact,
      p_initial_severity: row.is,
      p_initial_likelihood: row.il,
      p_final_severity: row.fs,
      p_final_likelihood: row.fl,
      p_controls: row.controls,
      p_source_note: row.sourceNote,
    })
  }
}

export const raLibraryRepository = new RaLibraryRepository()
