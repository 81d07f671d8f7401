/*
 * Makes a reference in one action: the input is checked, the record created, its file uploaded and
 * its page opened. The record has to come first, because the file is stored under its id. A failed
 * upload does not undo the reference; its message travels to the new page in the navigation state.
 */
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { useAuth } from '@/core/auth'
import { fail } from '@/core/serviceResult'
import { useAction } from '@/core/useAction'
import { useAskingBeforeLeaving } from '@/core/useAskingBeforeLeaving'
import { referenceLibraryService, type NewReferenceInput } from '../referenceLibraryService'
import { isTooLarge } from './sourceFiles'

/** Makes the reference, stores its file, and opens it; a file that could not be stored is told of there. */
export function useReferenceCreation() {
  const { t } = useTranslation('references')
  const { profile } = useAuth()
  const navigate = useNavigate()
  const { run, busy, error } = useAction()
  const isHere = useAskingBeforeLeaving(busy !== null)

  async function open(referenceId: string, file: File | null) {
    const stored =
      file &&
      (await referenceLibraryService.uploadSourceFile(referenceId, profile?.organizationId ?? null, file))
    // An upload can outlast the visit, and whoever has left meanwhile is not pulled over to the
    // new reference. For those still here, `replace` keeps the form out of the browser's history.
    if (!isHere.current) return
    await navigate(`/references/${referenceId}`, {
      replace: true,
      state: { missingFile: stored?.message },
    })
  }

  const create = ({ title, issuingOrganization, ...others }: NewReferenceInput, file: File | null) =>
    run(
      'create',
      async () => {
        if (!title || !issuingOrganization) return fail(t('submitError'))
        // Without its file the reference would stay behind.
        if (file && isTooLarge(file)) return fail(t('sourceTooLarge'))
        return referenceLibraryService.createReference({ title, issuingOrganization, ...others })
      },
      { failed: t('submitError'), done: (referenceId) => open(referenceId, file) },
    )
  return { create, busy: busy !== null, error }
}
