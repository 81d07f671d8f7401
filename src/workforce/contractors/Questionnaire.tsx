/*
 * Asks the prequalification questions one by one and hands the collected answers to the caller.
 * The answers are kept here, keyed by question, until submit passes them to onSubmit; sending,
 * errors and closing are left to the caller. The caller also supplies the submit label and the
 * sending state, so the form can serve different screens.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { textIn } from '@/core/translations'
import {
  PREQUALIFICATION_ANSWERS,
  type PrequalificationAnswers,
  type PrequalificationQuestion,
} from '@/registers/hseRegistersService'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Choice } from '@/ui/Choice'
import { Question, Questions } from '@/ui/Question'

interface QuestionnaireProps {
  questions: PrequalificationQuestion[]
  submitLabel: string
  isSending: boolean
  onSubmit: (answers: PrequalificationAnswers) => void
  onCancel: () => void
}

/** How a contractor works, asked of those who assess it and of the contractor itself. */
export function Questionnaire({ questions, submitLabel, isSending, onSubmit, onCancel }: QuestionnaireProps) {
  const { t, i18n } = useTranslation(['registers', 'common'])
  // Starts empty, and a key is added when its question is first answered. Answers are lost when
  // the component is removed, as on cancel.
  const [answers, setAnswers] = useState<PrequalificationAnswers>({})
  // One set of options serves all questions. Only NO gets a tone; for the other values the spread
  // of false adds nothing.
  const options = PREQUALIFICATION_ANSWERS.map((value) => ({
    value,
    label: t(`contractors.prequal.answers.${value}`),
    ...(value === 'NO' && { tone: 'danger' as const }),
  }))
  // Submit stays disabled while any question lacks an answer: with 10 questions and 9 answered it
  // can't be pressed. Each change copies the earlier answers and replaces one key, so answering
  // again overwrites the first choice.
  return (
    <>
      <Questions>
        {questions.map(({ key, questionEn, questionAr }, index) => {
          // The question in the reader's language serves as both the visible text and the label of
          // its choice.
          const question = textIn(i18n.language, questionEn, questionAr)
          return (
            <Question
              key={key}
              number={index + 1}
              text={question}
              answer={
                <Choice
                  label={question}
                  options={options}
                  value={answers[key] ?? null}
                  onChange={(answer) => setAnswers((before) => ({ ...before, [key]: answer }))}
                />
              }
            />
          )
        })}
      </Questions>
      <ButtonRow>
        <Button
          disabled={questions.some(({ key }) => !answers[key])}
          loading={isSending}
          onClick={() => onSubmit(answers)}
        >
          {submitLabel}
        </Button>
        <Button variant="ghost" onClick={onCancel}>
          {t('common:cancel')}
        </Button>
      </ButtonRow>
    </>
  )
}
