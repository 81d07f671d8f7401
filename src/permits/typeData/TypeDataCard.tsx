/*
 * Shows the type-specific entries of a permit in a fold and lets them be changed in place.
 * `edited` decides between the two views: null shows the filled fields, anything else the form
 * with its own copy of the details. Confirming gives the repository that copy together with the
 * details from which the editing began, through `page.act`; cancelling drops the copy.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Facts } from '@/ui/Facts'
import { Fold } from '@/ui/Fold'
import { PhoneNumber } from '@/ui/PhoneNumber'
import type { PermitPart } from '../card/PermitCard'
import type { PermitDetails } from '../permitRecords'
import { permitRepository } from '../permitRepository'
import { TypeDataFields } from './TypeDataFields'
import { type PermitDetailField, permitFieldsFor } from './typeFields'

/**
 * In any other status the entries can still be read, but the button that starts editing is not
 * there.
 */
const OPEN_TO_CHANGE = ['DRAFT', 'SUBMITTED', 'UNDER_REVIEW', 'SUSPENDED']

interface TypeDataProps {
  /**
   * Their order is the order of the facts. A key without a value still gets its line, so the card
   * passes filled fields alone.
   */
  fields: PermitDetailField[]
  details: PermitDetails
}

/** What was entered in these fields. */
export const TypeData = ({ fields, details }: TypeDataProps) => (
  <Facts
    facts={fields.map(({ key, kind }) => [
      codeText('permits', 'details', key),
      details[key] &&
        (kind === 'select' ? (
          codeText('permits', 'details.options', details[key])
        ) : key === 'rescueContactPhone' ? (
          <PhoneNumber text={details[key]} />
        ) : (
          details[key]
        )),
    ])}
  />
)

/** What the type's paper form asks besides its questions. */
export function TypeDataCard({ permit, page }: PermitPart) {
  const { t } = useTranslation('permits')
  const { id, permitType, details, status } = permit
  // `before` stays as it was when editing began, even if the permit is loaded anew meanwhile;
  // `value` takes each change. Taking `before` from the current permit on saving would lose what
  // the reader started from.
  const [edited, setEdited] = useState<{ before: PermitDetails; value: PermitDetails } | null>(null)
  const fields = permitFieldsFor(permitType)
  // An empty text counts as not filled, a typed "0" as filled. A CHEMICALS permit has 4 common and
  // 3 own fields, so with two of them entered the fold's summary reads 2/7.
  const filled = fields.filter(({ key }) => details[key])
  const mayEdit = page.canWrite && OPEN_TO_CHANGE.includes(status)
  // Nothing entered and nothing to enter leaves no reason for a fold. The return has to stay below
  // the hooks, which must run on every render.
  if (filled.length === 0 && !mayEdit) return null
  return (
    <Fold title={t('details.formData')} summary={`${filled.length}/${fields.length}`}>
      {edited ? (
        <>
          <TypeDataFields
            type={permitType}
            fields={fields}
            value={edited.value}
            onChange={(value) => setEdited({ ...edited, value })}
            projectId={permit.projectId}
            prefix={`dt-${id}`}
          />
          <ButtonRow>
            <Button
              sends
              loading={page.busy === `details-${id}`}
              onClick={() =>
                page.act(
                  `details-${id}`,
                  () => permitRepository.setDetails(id, edited.value, edited.before),
                  () => setEdited(null),
                )
              }
            >
              {t('form.confirm')}
            </Button>
            <Button variant="ghost" onClick={() => setEdited(null)}>
              {t('iso.cancel')}
            </Button>
          </ButtonRow>
        </>
      ) : (
        <>
          <TypeData fields={filled} details={details} />
          {mayEdit && (
            <ButtonRow>
              <Button
                size="sm"
                variant="ghost"
                onClick={() => setEdited({ before: details, value: details })}
              >
                {t('details.edit')}
              </Button>
            </ButtonRow>
          )}
        </>
      )}
    </Fold>
  )
}
