/*
 * Leads through registering an asset in three steps, where each choice limits the next: family,
 * type, details. The step, both ids and the fields are held here and not in the steps, so they
 * outlast a step that is taken off the screen. Families and types can be added on the way; either
 * is created, read back with its list and then chosen. After registering, the way goes on to the
 * asset or to the checklist that its type lacks.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { ErrorMessage } from '@/core/ErrorMessage'
import { ReadersNotice } from '@/core/ReadersNotice'
import { useAction } from '@/core/useAction'
import { useLoaded } from '@/core/useLoaded'
import { Card } from '@/ui/Card'
import { PageLayout } from '@/ui/PageLayout'
import { useFields } from '@/ui/useFields'
import { assetService } from './assetService'
import { AssetDetailsForm, NO_DETAILS } from './newAsset/AssetDetailsForm'
import { Chosen } from './newAsset/Chosen'
import { codeFromName } from './newAsset/codeFromName'
import { FamilyChoice } from './newAsset/FamilyChoice'
import { TypeChoice } from './newAsset/TypeChoice'

/** Registers one asset: its family, its type, and then what is known of it. */
export function NewAssetPage() {
  const { t } = useTranslation('assetPages')
  const navigate = useNavigate()
  const { run, busy, error } = useAction()
  const families = useLoaded(() => assetService.listFamilies())
  const types = useLoaded(() => assetService.listTypes())
  // Held at the page, so going back to change the type does not lose details already typed.
  const fields = useFields(NO_DETAILS)
  const [step, setStep] = useState<'family' | 'type' | 'details'>('family')
  const [familyId, setFamilyId] = useState('')
  const [typeId, setTypeId] = useState('')
  // Looked up in the loaded list, so it is undefined until that list holds the chosen id.
  const family = families.value?.find(({ id }) => id === familyId)

  // Serves both a family picked from the list and one just added.
  function handleFamily(id: string) {
    setFamilyId(id)
    // A type belongs to a family, so an earlier choice must not survive a change of family and be
    // registered with it.
    setTypeId('')
    setStep('type')
  }

  // The code is derived from the name, so nobody is asked for one.
  const addFamily = (name: string, nameAr: string) =>
    run('family', () => assetService.createFamily(codeFromName(name), name, nameAr), {
      failed: t('createError'),
      done: async (added) => {
        // The list has to be read again before the new family is chosen: the next step finds the
        // family in it by id.
        await families.reload()
        handleFamily(added.familyId)
      },
    })

  const addType = (name: string, nameAr: string) =>
    run('type', () => assetService.createType(familyId, codeFromName(name), name, nameAr), {
      failed: t('createError'),
      done: async (added) => {
        // Same order as for a family: the details step shows the type by looking it up in this
        // list.
        await types.reload()
        setTypeId(added.assetTypeId)
        // A type just added counts as chosen, which saves the separate step of continuing.
        setStep('details')
      },
    })

  /** An asset that nothing can be inspected by yet leads to the checklist that it lacks. */
  const register = () => {
    // The name is passed by itself, without spaces at its ends; the other fields go along as they
    // are.
    const { name, ...details } = fields.values
    return run('asset', () => assetService.createAsset(typeId, name.trim(), details), {
      failed: t('createError'),
      done: async ({ equipmentId }) => {
        const template = await assetService.getActiveTemplate(typeId)
        // True only if the question was answered and there is no template. If asking failed,
        // nothing is known, and the way leads to the asset, which exists by now in either case.
        const lacksTemplate = template.success && !template.data
        // Replaces this page in the history, so that Back does not return to the form of an asset
        // already registered.
        await navigate(
          lacksTemplate
            ? `/assets/templates/new?typeId=${typeId}&assetId=${equipmentId}`
            : `/assets/${equipmentId}`,
          { replace: true },
        )
      },
    })
  }

  return (
    <PageLayout title={t('newAsset.title')} subtitle={t('newAsset.subtitle')}>
      <ErrorMessage>{error || families.failure}</ErrorMessage>
      <ReadersNotice />
      <Card title={`1. ${t('newAsset.chooseFamily')}`}>
        {step === 'family' ? (
          <FamilyChoice
            families={families.value ?? []}
            chosenId={familyId}
            isBusy={busy !== null}
            onChoose={handleFamily}
            onAdd={addFamily}
          />
        ) : (
          <Chosen entry={family} onChange={() => setStep('family')} />
        )}
      </Card>
      {step === 'type' && (
        <Card title={`2. ${t('newAsset.chooseType')}`}>
          <TypeChoice
            family={family}
            types={types.value ?? []}
            chosenId={typeId}
            isBusy={busy !== null}
            onChoose={setTypeId}
            onContinue={() => setStep('details')}
            onAdd={addType}
          />
        </Card>
      )}
      {step === 'details' && (
        <>
          <Card title={`2. ${t('newAsset.chooseType')}`}>
            <Chosen entry={types.value?.find(({ id }) => id === typeId)} onChange={() => setStep('type')} />
          </Card>
          <Card title={`3. ${t('newAsset.details')}`}>
            <AssetDetailsForm fields={fields} isBusy={busy !== null} onRegister={register} />
          </Card>
        </>
      )}
    </PageLayout>
  )
}
