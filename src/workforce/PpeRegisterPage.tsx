/*
 * Shows the protective equipment handed to workers as a table, with the signature for each issue
 * and a button to take the item back. The register loads and searches the issues, and the table
 * draws those that were found. Returning an item and opening a signature report their errors
 * through the register's one action, so both appear in the same place. After a return the list is
 * loaded again, which turns the due date into a return date and removes the button.
 */
import { useMemo } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { formatShortDate } from '@/core/formatShortDate'
import { RegisterPage } from '@/core/RegisterPage'
import { isSupervising } from '@/core/roles'
import { useRegister } from '@/core/useRegister'
import { useSensitiveOpener } from '@/organisation/useSensitiveOpener'
import { todayIsoDate } from '@/organisation/useOrgLists'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { DotLine } from '@/ui/DotLine'
import { LinkButton } from '@/ui/LinkButton'
import { StatusBadge } from '@/ui/StatusBadge'
import { Table, type TableColumn } from '@/ui/Table'
import type { PpeIssue } from '@/registers/fieldRecords'
import { hseRegistersService } from '@/registers/hseRegistersService'
import { IssueForm } from './protectiveEquipment/IssueForm'
import { useWorkerOptions } from './useWorkerOptions'

/**
 * Compares the dates as text, which works because year, month and day stand in that order. The day
 * itself counts: with today at 2026-03-01, an item due on 2026-03-01 is due and one due on
 * 2026-03-02 is not. Returned items and those without a date are not.
 */
const isReplacementDue = ({ returnedAt, replacementDue }: PpeIssue) =>
  !returnedAt && replacementDue !== null && replacementDue <= todayIsoDate()

/** The protective equipment that each worker was given and signed for. */
export function PpeRegisterPage() {
  const { t, i18n } = useTranslation(['hseRegisters', 'common'])
  const canIssue = isSupervising(useAuth().profile)
  const workers = useWorkerOptions()
  // Both the translated kind and the item's own name are searched, since an item of the kind OTHER
  // is shown by its own name.
  const issues = useRegister(
    () => hseRegistersService.listPpe(),
    ({ workerName, workerCode, item, itemName }) => [
      workerName,
      workerCode,
      t(`ppe.items.${item}`),
      itemName,
    ],
  )
  // Taken out one by one so that the columns below can depend on these functions and not on the
  // whole register object.
  const { action, reload } = issues
  const { run, busy, setError } = action
  // The modal has to be drawn by this page, next to the register; openSigned alone puts nothing
  // into the page.
  const { open: openSigned, modal } = useSensitiveOpener(setError)

  // The cells read busy, the language and the rights, so each of them must be among the
  // dependencies. Without busy, for example, the button of a running return would not show that it
  // is loading.
  const columns = useMemo((): TableColumn<PpeIssue>[] => {
    const date = (day: string) => formatShortDate(day, i18n.language)
    // The issue's id is also the key of the action, so busy names the row at work and the other
    // buttons do not show a loading state.
    const handleReturn = (id: string) =>
      run(id, () => hseRegistersService.returnPpe(id), { failed: t('saveError'), done: reload })
    return [
      {
        key: 'worker',
        width: '22%',
        header: t('ppe.worker'),
        render: ({ workerName, workerCode }) => (
          <>
            <strong>{workerName}</strong> {workerCode}
          </>
        ),
      },
      {
        key: 'item',
        width: '18%',
        header: t('ppe.item'),
        onPhone: 'line',
        // The own name replaces the kind only for OTHER, and only if one was given. A quantity of
        // 1 goes without saying, while 2 is shown as ×2.
        render: ({ item, itemName, quantity, size }) => (
          <DotLine>
            {item === 'OTHER' && itemName ? itemName : t(`ppe.items.${item}`)}
            {quantity !== 1 && `×${quantity}`}
            {size}
          </DotLine>
        ),
      },
      {
        key: 'issuedAt',
        width: '12%',
        header: t('ppe.issuedAt'),
        onPhone: 'field',
        render: ({ issuedAt }) => date(issuedAt),
      },
      {
        key: 'replacementDue',
        width: '20%',
        header: t('ppe.replacementDue'),
        onPhone: 'field',
        // A return date takes the place of the due date; without either there is a dash. The badge
        // follows its own rule, which already leaves returned items out.
        render: (issue) => (
          <>
            {issue.returnedAt
              ? t('ppe.returned', { date: date(issue.returnedAt) })
              : issue.replacementDue
                ? date(issue.replacementDue)
                : '—'}{' '}
            {isReplacementDue(issue) && (
              <StatusBadge status="EXPIRING_SOON">{t('ppe.replaceSoon')}</StatusBadge>
            )}
          </>
        ),
      },
      {
        key: 'acts',
        width: '28%',
        header: '',
        onPhone: 'field',
        // Viewing the signature depends on there being one, not on the viewer's role. Taking an
        // item back is for those who may issue, and ends once it has been returned.
        render: ({ id, signaturePath, returnedAt }) => (
          <ButtonRow>
            {signaturePath && (
              <LinkButton onClick={() => openSigned('SIGNATURE', signaturePath)}>
                {t('viewSignature')}
              </LinkButton>
            )}
            {canIssue && !returnedAt && (
              <Button size="sm" variant="ghost" loading={busy === id} onClick={() => handleReturn(id)}>
                {t('ppe.return')}
              </Button>
            )}
          </ButtonRow>
        ),
      },
    ]
  }, [t, i18n.language, busy, canIssue, run, reload, openSigned])

  return (
    <>
      <RegisterPage
        register={issues}
        texts={{
          title: t('ppe.title'),
          subtitle: t('ppe.subtitle'),
          search: t('common:searchAction'),
          add: t('ppe.issue'),
          none: t('none'),
          notLoaded: t('loadError'),
        }}
        totals={null}
        canAdd={canIssue}
        renderForm={() => <IssueForm workers={workers} {...issues.form} />}
      >
        <Table columns={columns} data={issues.found} getRowId={({ id }) => id} focusedId={issues.focusedId} />
      </RegisterPage>
      {modal}
    </>
  )
}
