/*
 * Shows what a permit is tied to: its parent, its children, and one section for each check that
 * requires a MOC. The outer component loads the changes once and hands the list down, so that the
 * sections do not each ask for it. Each section keeps its own choice and saves it through the
 * page's act, whose busy key tells which button is loading. Without a list, a section still tells
 * how its link stands but offers no selection.
 */
import { Fragment, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { ok } from '@/core/serviceResult'
import { textIn } from '@/core/translations'
import { useLoaded } from '@/core/useLoaded'
import { type MocRecord, mocRepository } from '@/planning/mocRepository'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { DotLine } from '@/ui/DotLine'
import { Emphasis } from '@/ui/Emphasis'
import { Fold } from '@/ui/Fold'
import { SelectField } from '@/ui/SelectField'
import { changeOptions } from '../changeOptions'
import { isLive, type PermitCheck } from '../permitRecords'
import { permitRepository } from '../permitRepository'
import { LinkedStatus } from './LinkedStatus'
import type { PermitPart } from './PermitCard'

/**
 * One check that is answered YES and has no link is enough to open the fold from the start. A NO,
 * or no answer yet, does not count.
 */
const needsChange = ({ answer, linkedId }: PermitCheck) => answer === 'YES' && !linkedId

/** The permits above and below this one, and the change requests that its form asks for. */
export function LinkedPermits({ permit, page }: PermitPart) {
  const { t } = useTranslation('permits')
  const { parent, children } = permit.links
  const checks = permit.checks.filter(({ requiresLink }) => requiresLink === 'MOC')
  // All four must hold before the list of changes is asked for. A reader who may not write, or a
  // permit that is still a DRAFT, gets the sections without a selection.
  const mayLink = page.canWrite && isLive(permit.status) && permit.status !== 'DRAFT' && checks.length > 0
  // Hooks have to run in the same order on each render, so this one stands before the early
  // return, and the condition sits inside the loader: where nothing may be linked it answers with
  // null and leaves the repository alone.
  const changes = useLoaded(async () => (mayLink ? mocRepository.list() : ok(null)), [mayLink])
  if (!parent && children.length === 0 && checks.length === 0) return null
  return (
    <Fold title={t('links.title')} startsOpen={checks.some(needsChange)}>
      {parent && (
        <p>
          <Link to={`/permits?focus=${parent.id}`}>
            {t('links.parent', { number: parent.permitNumber, status: t(`status.${parent.status}`) })}
          </Link>
        </p>
      )}
      {children.length > 0 && (
        <p>
          {t('links.children')}:{' '}
          {children.map(({ id, permitNumber, permitType, status }, place) => (
            <Fragment key={id}>
              {place > 0 && '، '}
              <Link to={`/permits?focus=${id}`}>
                <bdi>{permitNumber}</bdi> {`(${t(`type.${permitType}`)} · ${t(`status.${status}`)})`}
              </Link>
            </Fragment>
          ))}
        </p>
      )}
      {checks.map((check) => (
        <LinkedChange key={check.id} check={check} changes={changes.value} page={page} />
      ))}
    </Fold>
  )
}

interface LinkedChangeProps extends Pick<PermitPart, 'page'> {
  check: PermitCheck
  /** None for whoever may not link one. */
  changes: MocRecord[] | null
}

function LinkedChange({ check, changes, page }: LinkedChangeProps) {
  const { t, i18n } = useTranslation('permits')
  const { id, answer, linkedId, linkedLabel, linkedStatus } = check
  // Read from the check on the first render only. The section is keyed by the check's id, so it
  // keeps this choice when the permit is read again; once linkedId has become the chosen id, the
  // save button is disabled.
  const [chosen, setChosen] = useState(linkedId ?? '')
  return (
    <section>
      {textIn(i18n.language, check.textEn, check.textAr)}:{' '}
      {linkedLabel || answer === 'NO' ? (
        <DotLine>
          <strong>{linkedLabel || t('answer.NO')}</strong>
          {linkedStatus && <LinkedStatus check={check} />}
        </DotLine>
      ) : (
        <Emphasis tone="warning">{t('links.mocMissing')}</Emphasis>
      )}
      {changes && (
        <>
          <SelectField
            name={`change-${id}`}
            label={t('links.moc')}
            value={chosen}
            options={[{ value: '', label: '—' }, ...changeOptions(changes)]}
            onChange={({ target }) => setChosen(target.value)}
          />
          <ButtonRow>
            <Button
              size="sm"
              variant="ghost"
              disabled={chosen === '' || chosen === linkedId}
              loading={page.busy === `change-${id}`}
              onClick={() => page.act(`change-${id}`, () => permitRepository.linkMoc(id, chosen))}
            >
              {t('links.save')}
            </Button>
          </ButtonRow>
        </>
      )}
    </section>
  )
}
