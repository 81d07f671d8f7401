/*
 * Shows the report links as cards with their QR codes, lets somebody copy, download or switch one,
 * and creates further links from the form below. Saving and downloading go through the `action`
 * handed in by the parent, and its `busy` key decides which button shows as loading. A successful
 * save runs `onChanged`, which lets the parent bring the list up to date; the card itself keeps no
 * copy of the links.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { useAction } from '@/core/useAction'
import { QrCodeOnPage } from '@/documents/QrCodeOnPage'
import { whileMaking } from '@/documents/whileMaking'
import type { useOrgLists } from '@/organisation/useOrgLists'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Card } from '@/ui/Card'
import { CardGrid } from '@/ui/CardGrid'
import { DotLine } from '@/ui/DotLine'
import { FormGrid } from '@/ui/FormGrid'
import { optionsOf } from '@/ui/optionsOf'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import { TickField } from '@/ui/TickField'
import { useFields } from '@/ui/useFields'
import { buildReportUrl, type ReportLink, workerReportRepository } from '../workerReportRepository'
import styles from './ReportLinks.module.css'

interface ReportLinksProps {
  links: ReportLink[]
  projects: ReturnType<typeof useOrgLists>['projects']
  /**
   * Belongs to the parent. This card starts runs on it and reads `busy`, but shows no error
   * itself.
   */
  action: ReturnType<typeof useAction>
  onChanged: () => Promise<unknown>
}

/** The codes that hang on site. */
export function ReportLinks({ links, projects, action, onChanged }: ReportLinksProps) {
  const { t } = useTranslation('participation')
  const { values, change, field } = useFields({ label: '', projectId: '' })
  // Kept beside the fields because it is a boolean, while `useFields` here holds strings. `create`
  // has to put it back separately.
  const [allowAnonymous, setAllowAnonymous] = useState(true)
  // Creating and switching share this. A null id as the first of the link arguments makes a new
  // link, an existing id changes that one. The key is separate from the id because a new link has
  // none yet. `create` relies on the result being truthy when the save went through.
  const save = (key: string, ...link: Parameters<typeof workerReportRepository.saveLink>) =>
    action.run(key, () => workerReportRepository.saveLink(...link), {
      failed: t('saveError'),
      done: onChanged,
    })

  // The prefix keeps this run apart from the switch, whose key is the bare id: for link `a1` the
  // download button waits on `picture-a1`, the switch on `a1`. The drawing code is imported when
  // the button is pressed. There is no `done`, since a download changes nothing in the list.
  const savePicture = (link: ReportLink) =>
    action.run(
      `picture-${link.id}`,
      () => whileMaking(async () => (await import('./saveQrPicture')).saveQrPicture(link)),
      { failed: t('saveError') },
    )

  // Empties the form after a successful save and leaves the entries standing otherwise, so that
  // nobody has to type them again.
  async function create() {
    if (!(await save('create', null, { ...values, allowAnonymous }))) return
    change({ label: '', projectId: '' })
    setAllowAnonymous(true)
  }

  // The summary counts the active links, while the cards below include the inactive ones too: two
  // active and one inactive give 2 above three cards. `data-inactive` becomes undefined for an
  // active link so that React leaves the attribute out; a plain false would be written as the text
  // "false" and still match a selector that asks for the attribute.
  return (
    <Card
      folds="closed"
      title={t('links.title')}
      summary={links.filter(({ active }) => active).length}
      note={t('links.hint')}
    >
      <CardGrid>
        {links.map((link) => (
          <div
            key={link.id}
            role="group"
            aria-label={link.label}
            className={styles.link}
            data-inactive={!link.active || undefined}
          >
            <strong>{link.label}</strong>
            <DotLine>
              {projects.find(({ id }) => id === link.projectId)?.name ?? t('links.allProjects')}
              {t(link.allowAnonymous ? 'links.anonAllowed' : 'links.anonNotAllowed')}
              {t('links.reports', { count: link.reports })}
            </DotLine>
            <QrCodeOnPage text={buildReportUrl(link.token)} size={160} />
            <ButtonRow>
              <Button
                size="xs"
                variant="ghost"
                onClick={() => void navigator.clipboard?.writeText(buildReportUrl(link.token))}
              >
                {t('links.copy')}
              </Button>
              <Button
                size="xs"
                variant="ghost"
                loading={action.busy === `picture-${link.id}`}
                onClick={() => void savePicture(link)}
              >
                {t('links.download')}
              </Button>
              <Button
                size="xs"
                variant="ghost"
                loading={action.busy === link.id}
                onClick={() =>
                  void save(link.id, link.id, {
                    label: link.label,
                    projectId: link.projectId,
                    active: !link.active,
                  })
                }
              >
                {t(link.active ? 'links.deactivate' : 'links.activate')}
              </Button>
            </ButtonRow>
          </div>
        ))}
      </CardGrid>
      <FormGrid columns={3} alignItems="end">
        <TextField {...field('label')} label={t('links.label')} />
        <SelectField
          {...field('projectId')}
          label={t('links.project')}
          options={optionsOf(projects, { none: t('links.allProjects') })}
        />
        <TickField
          name="allowAnonymous"
          label={t('links.allowAnonymous')}
          isTicked={allowAnonymous}
          onChange={setAllowAnonymous}
        />
      </FormGrid>
      <ButtonRow>
        <Button
          disabled={!values.label.trim()}
          loading={action.busy === 'create'}
          onClick={() => void create()}
        >
          {t('links.create')}
        </Button>
      </ButtonRow>
    </Card>
  )
}
