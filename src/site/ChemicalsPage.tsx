/*
 * Shows the register of chemicals as a table, with totals, report buttons and a form for editing.
 * useRegister holds the records, the selection to display and the form state, and RegisterPage and
 * the table both draw on that one object. Switching a chemical between in use and discontinued
 * goes through the register's action and reloads the list afterwards. The right to write governs
 * both adding and the column of row buttons.
 */
import { useCallback, useMemo } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { RegisterPage } from '@/core/RegisterPage'
import { canWriteRecords } from '@/core/roles'
import { useRegister } from '@/core/useRegister'
import { useOrgLists } from '@/organisation/useOrgLists'
import { RegisterReportButtons } from '@/organisation/RegisterReportButtons'
import { Button } from '@/ui/Button'
import { Note } from '@/ui/Note'
import { Table, type TableColumn } from '@/ui/Table'
import { ChemicalEditor } from './chemicals/ChemicalEditor'
import { chemicalColumns } from './chemicals/chemicalColumns'
import { registersRepository } from '@/registers/registersRepository'
import type { Chemical } from '@/registers/siteRecords'

/** What is dangerous to touch, breathe or ignite on site, and where it stands. */
export function ChemicalsPage() {
  const { t, i18n } = useTranslation(['registers', 'common'])
  const { profile } = useAuth()
  const canWrite = canWriteRecords(profile?.roleKey)
  const { projects } = useOrgLists()
  // The first function loads the records, the second gives the texts of one chemical. Each
  // pictogram adds its code and its translated name as one string, so the texts depend on the
  // language.
  const chemicals = useRegister(
    () => registersRepository.listChemicals(),
    ({ name, tradeName, casNumber, supplier, storageLocation, hazardStatements, ghsPictograms }) => [
      name,
      tradeName,
      casNumber,
      supplier,
      storageLocation,
      hazardStatements,
      ...ghsPictograms.map((code) => `${code} ${t(`chemicals.ghs.${code}`)}`),
    ],
  )
  // Taken from items rather than from found, which the table displays. Discontinued chemicals
  // enter none of the totals: of five in use and one discontinued, the total says five, and a
  // missing sdsPath counts only among those five.
  const inUse = chemicals.items.filter(({ status }) => status === 'IN_USE')
  // Taken out singly so that the hooks below can depend on these functions instead of on the whole
  // register object.
  const { edit, reload, action } = chemicals
  const { run, busy } = action

  // Any status other than IN_USE switches to IN_USE. The id goes to run as well, and the row
  // compares it with busy, so the loading state shows on the button of that chemical.
  const handleSwitch = useCallback(
    ({ id, status }: Chemical) =>
      run(
        id,
        () =>
          registersRepository.changeChemical(id, {
            status: status === 'IN_USE' ? 'DISCONTINUED' : 'IN_USE',
          }),
        { failed: t('saveError'), done: reload },
      ),
    [run, reload, t],
  )

  // render closes over busy and handleSwitch, so both belong in the dependencies; without busy the
  // buttons would keep an outdated loading state.
  const columns = useMemo(() => {
    const acting: TableColumn<Chemical> = {
      key: 'actions',
      width: '17%',
      header: '',
      onPhone: 'field',
      render: (chemical) => (
        <>
          <Button size="sm" variant="ghost" onClick={() => edit(chemical)}>
            {t('common:edit')}
          </Button>{' '}
          <Button
            size="sm"
            variant="ghost"
            loading={busy === chemical.id}
            onClick={() => handleSwitch(chemical)}
          >
            {t(chemical.status === 'IN_USE' ? 'chemicals.discontinue' : 'chemicals.reuse')}
          </Button>
        </>
      ),
    }
    // Without the right to write the column is left out altogether, not shown with disabled
    // buttons.
    return [...chemicalColumns(t, i18n.language), ...(canWrite ? [acting] : [])]
  }, [t, i18n.language, canWrite, busy, edit, handleSwitch])

  // The editor is keyed by the id, so choosing another chemical mounts a new form instead of
  // carrying over typed values. The report module is imported only when its function is called.
  return (
    <RegisterPage
      register={chemicals}
      texts={{
        title: t('chemicals.title'),
        subtitle: t('chemicals.subtitle'),
        search: t('chemicals.search'),
        add: t('chemicals.add'),
        none: t('chemicals.empty'),
        notLoaded: t('loadError'),
      }}
      lead={<Note>{t('chemicals.lawNote')}</Note>}
      totals={
        <Note>
          {t('chemicals.totals', {
            total: inUse.length,
            noSds: inUse.filter(({ sdsPath }) => !sdsPath).length,
            noLabel: inUse.filter(({ labelInPlace }) => !labelInPlace).length,
          })}
        </Note>
      }
      actions={<RegisterReportButtons reportId="chemicals" registers={() => import('./siteReports')} />}
      canAdd={canWrite}
      renderForm={(chemical) => (
        <ChemicalEditor key={chemical.id} chemical={chemical} projects={projects} {...chemicals.form} />
      )}
    >
      <Table
        columns={columns}
        data={chemicals.found}
        getRowId={({ id }) => id}
        focusedId={chemicals.focusedId}
      />
    </RegisterPage>
  )
}
