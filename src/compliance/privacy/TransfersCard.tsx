/*
 * Shows the policies on which data may go to which destination, and a log of counted transfers.
 * The owner can also set or remove a policy; others get the same lists without the controls.
 * Setting and removing share one service method, since a removal is sent as a policy with the
 * decision 'REMOVE'. Both lists come from the props and are not altered here, so a change shows
 * when the parent passes new ones.
 */
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { formatMoment } from '@/core/formatMoment'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Stack } from '@/ui/Stack'
import { Card } from '@/ui/Card'
import { DotLine } from '@/ui/DotLine'
import { FormGrid } from '@/ui/FormGrid'
import { Line, Lines } from '@/ui/Lines'
import { Note } from '@/ui/Note'
import { SaveButton } from '@/ui/SaveButton'
import { SelectField } from '@/ui/SelectField'
import { StatusBadge } from '@/ui/StatusBadge'
import { TextField } from '@/ui/TextField'
import { useFields } from '@/ui/useFields'
import {
  privacyService,
  type PrivacySnapshot,
  TRANSFER_DATA_CATEGORIES,
  TRANSFER_DECISIONS,
  TRANSFER_DESTINATIONS,
} from '../privacyService'
import { categoryLabel, destinationLabel, type PrivacyPage } from './privacyPage'

/**
 * Badge status for each transfer decision. WARNING and ESCALATE share PENDING, so only the badge's
 * text tells them apart. A decision added to TRANSFER_DECISIONS needs an entry here, or its badge
 * has no status.
 */
const TONES = { ALLOW: 'VALID', BLOCK: 'REJECTED', WARNING: 'PENDING', ESCALATE: 'PENDING' }

/**
 * Takes just two lists out of the snapshot, so the card does not depend on its other parts.
 */
type TransfersCardProps = PrivacyPage & Pick<PrivacySnapshot, 'policies' | 'transfers'>

/** Which data may leave, where to, and what left lately. */
export function TransfersCard({ policies, transfers, act, busy }: TransfersCardProps) {
  const { t, i18n } = useTranslation('privacy')
  // The page props carry only act and busy, so ownership is read from the signed-in profile.
  // Without a profile this is undefined, which hides the controls just as false does.
  const isOwner = useAuth().profile?.isOwner
  // The three choices start out filled in, so the basis alone decides whether there is something
  // to save: picking another destination does not enable the button, typing a basis does. After
  // saving, only the basis is cleared and the choices stay for the next policy. The values go to
  // setPolicy as they are, so these field names must remain the ones it reads.
  const { values, change, field } = useFields({
    destination: 'AI:GOOGLE',
    category: '*',
    decision: 'WARNING',
    basis: '',
  })
  // '*' stands for all data and is not one of the listed categories, so its text is chosen here,
  // while a code such as 'CONTACT' goes through categoryLabel.
  const categoryOf = (code: string) => (code === '*' ? t('transfers.all') : categoryLabel(code))

  return (
    <Card title={t('transfers.title')} note={t('transfers.hint')}>
      <Stack>
        <Lines>
          {policies.map(({ destination, dataCategory, decision, basis }) => {
            // Destination and category together identify a policy, for example 'AI:GROQ CONTACT'.
            // The pair serves as React key and as busy key, so it has to be unique in the list,
            // and only the line being removed shows as loading. The log below adds the decision to
            // its keys, because there the same pair can appear once for each decision.
            const key = `${destination} ${dataCategory}`
            return (
              <Line
                key={key}
                end={
                  <>
                    <StatusBadge status={TONES[decision]}>{t(`transfers.decisions.${decision}`)}</StatusBadge>
                    {isOwner && (
                      <Button
                        size="xs"
                        variant="ghost"
                        loading={busy === key}
                        onClick={() =>
                          void act(key, () =>
                            privacyService.setPolicy({
                              destination,
                              category: dataCategory,
                              decision: 'REMOVE',
                              basis: 'removed',
                            }),
                          )
                        }
                      >
                        {t('transfers.remove')}
                      </Button>
                    )}
                  </>
                }
              >
                <DotLine>
                  {destinationLabel(destination)}
                  {categoryOf(dataCategory)}
                  <bdi>{basis}</bdi>
                </DotLine>
              </Line>
            )
          })}
        </Lines>
        {isOwner && (
          <>
            <FormGrid columns={4}>
              <SelectField
                {...field('destination')}
                label={t('transfers.destination')}
                options={TRANSFER_DESTINATIONS.map((code) => ({
                  value: code,
                  label: destinationLabel(code),
                }))}
              />
              <SelectField
                {...field('category')}
                label={t('transfers.category')}
                options={['*', ...TRANSFER_DATA_CATEGORIES].map((code) => ({
                  value: code,
                  label: categoryOf(code),
                }))}
              />
              <SelectField
                {...field('decision')}
                label={t('transfers.decision')}
                options={TRANSFER_DECISIONS.map((code) => ({
                  value: code,
                  label: t(`transfers.decisions.${code}`),
                }))}
              />
              <TextField {...field('basis')} label={t('transfers.basis')} />
            </FormGrid>
            <ButtonRow>
              <SaveButton
                isChanged={values.basis !== ''}
                disabled={!values.basis.trim()}
                loading={busy === 'policy'}
                onClick={() =>
                  act(
                    'policy',
                    () => privacyService.setPolicy(values),
                    () => change({ basis: '' }),
                  )
                }
              />
            </ButtonRow>
          </>
        )}
        <strong>{t('transfers.log')}</strong>
        {transfers.length === 0 && <Note>{t('transfers.noCalls')}</Note>}
        <Lines>
          {transfers.map(({ destination, dataCategory, decision, count, last }) => (
            <Line key={`${destination} ${dataCategory} ${decision}`}>
              <DotLine>
                {destinationLabel(destination)}
                {categoryLabel(dataCategory)}
                {t(`transfers.decisions.${decision}`)}
                {`×${count}`}
                {formatMoment(last, i18n.language, 'short')}
              </DotLine>
            </Line>
          ))}
        </Lines>
      </Stack>
    </Card>
  )
}
