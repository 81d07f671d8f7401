/*
 * Lists verified actions and collects a verdict on whether each one helped. For an item the viewer
 * gets a form, a hint if they completed the action themselves, or neither if their role may not
 * write records. The form keeps its note in `useTyped`, sends it through the shared `action`, then
 * empties it and calls `onChanged`.
 */
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { formatShortDate } from '@/core/formatShortDate'
import { canWriteRecords } from '@/core/roles'
import type { useAction } from '@/core/useAction'
import { useTyped } from '@/core/useTyped'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Card } from '@/ui/Card'
import { DotLine } from '@/ui/DotLine'
import { Line, Lines } from '@/ui/Lines'
import { Note } from '@/ui/Note'
import { TextField } from '@/ui/TextField'
import { assuranceService, type EffectivenessItem } from '../assuranceService'

interface EffectivenessCardProps {
  items: EffectivenessItem[]
  /**
   * Made by the parent and shared by the rows, so its `busy` key has to tell which button of which
   * item is at work.
   */
  action: ReturnType<typeof useAction>
  onChanged: () => Promise<unknown>
}

/** Verified actions, of which somebody else than who did them says whether they have helped. */
export function EffectivenessCard({ items, action, onChanged }: EffectivenessCardProps) {
  const { t, i18n } = useTranslation('assurance')
  const { profile } = useAuth()
  return (
    <Card title={t('effectiveness.title')} note={t('effectiveness.hint')}>
      {items.length === 0 && <Note>{t('effectiveness.empty')}</Note>}
      <Lines>
        {items.map((item) => (
          <Line key={item.id} name={item.title}>
            <strong>
              <bdi>{item.title}</bdi>
            </strong>
            <DotLine>
              {`${t('effectiveness.verified')} ${formatShortDate(item.verifiedAt, i18n.language)}`}
              {item.parentTitle && t('effectiveness.follows', { title: item.parentTitle })}
            </DotLine>
            {canWriteRecords(profile?.roleKey) &&
              (item.completedBy === profile?.id ? (
                <Note>{t('effectiveness.notYou')}</Note>
              ) : (
                <Judgement item={item} action={action} onChanged={onChanged} />
              ))}
          </Line>
        ))}
      </Lines>
    </Card>
  )
}

function Judgement({
  item: { id },
  action,
  onChanged,
}: Omit<EffectivenessCardProps, 'items'> & { item: EffectivenessItem }) {
  const { t } = useTranslation('assurance')
  // The id in the key gives each item its own draft, so text typed under one action does not
  // appear under another.
  const [typed, setTyped] = useTyped<string>(`effectiveness ${id}`)
  const note = typed ?? ''
  // Builds the props of one verdict button. Joining result and id makes a distinct key: for id
  // 'a1' the buttons wait on 'EFFECTIVEa1' and 'INEFFECTIVEa1', so the one pressed shows as
  // loading and its neighbour does not. A note of three spaces trims to '' and keeps both
  // disabled.
  const judge = (result: 'EFFECTIVE' | 'INEFFECTIVE') => ({
    size: 'sm' as const,
    disabled: !note.trim(),
    loading: action.busy === result + id,
    onClick: () =>
      void action.run(result + id, () => assuranceService.judge(id, result, note), {
        failed: t('saveError'),
        // Returns the promise of `onChanged`, so that whoever calls `done` can wait for it.
        done: () => {
          setTyped(() => null)
          return onChanged()
        },
      }),
  })
  return (
    <>
      <TextField
        name={`evidence-${id}`}
        label={t('effectiveness.note')}
        value={note}
        onChange={({ target }) => setTyped(() => target.value)}
      />
      <ButtonRow>
        <Button {...judge('EFFECTIVE')}>{t('effectiveness.effective')}</Button>
        <Button variant="danger" {...judge('INEFFECTIVE')}>
          {t('effectiveness.ineffective')}
        </Button>
      </ButtonRow>
    </>
  )
}
