/*
 * Gives the open line of the hazard table three text fields with save and cancel. It keeps no
 * state of its own: the fields read from `line.texts` and write back through `line.write`, so the
 * typed words are there for whoever else saves the line.
 */
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { FormGrid } from '@/ui/FormGrid'
import { Textarea } from '@/ui/Textarea'
import type { OpenLine } from './useOpenLine'

interface LineEditorProps {
  line: OpenLine
  isSaving: boolean
  onSave: () => unknown
}

/** Corrects the words of a hazard. Its numbers are changed where they are explained: on the rating page. */
export function LineEditor({ line, isSaving, onSave }: LineEditorProps) {
  const { t } = useTranslation(['methodStatements', 'common', 'governance'])
  // Builds the shared props of a field. The empty string stands in while there are no texts, so
  // that React keeps the textarea controlled.
  const field = (name: 'persons' | 'impact' | 'controls') => ({
    name: `line-${name}`,
    value: line.texts?.[name] ?? '',
    // Passes on only the field that changed, as a patch such as `{ impact: '…' }`.
    onChange: ({ target }: { target: { value: string } }) => line.write({ [name]: target.value }),
  })
  // Saving is left to the parent, which also closes the line; cancel closes it without a save.
  return (
    <>
      <FormGrid columns={4}>
        <Textarea {...field('persons')} label={t('doc.col.exposed')} />
        <Textarea {...field('impact')} label={t('doc.col.impact')} />
        <Textarea
          {...field('controls')}
          label={t('doc.col.controls')}
          placeholder={t('doc.controlsPlaceholder')}
          rows={5}
        />
      </FormGrid>
      <ButtonRow>
        <Button size="sm" loading={isSaving} onClick={onSave}>
          {t('common:saveAction')}
        </Button>
        <Button size="sm" variant="ghost" onClick={line.close}>
          {t('governance:cancel')}
        </Button>
      </ButtonRow>
    </>
  )
}
