/*
 * Shows what an AI output rests on: its sources, calculator results, tool calls, validation notes,
 * context and raw text. Sources always have their heading, with a note where there are none, while
 * calculators, tools and notes appear only when they have entries. Whatever the caller passes as
 * children comes last, below the raw output.
 */
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import { FailureText } from '@/core/FailureText'
import { CodeBlock } from '@/ui/CodeBlock'
import { DotLine } from '@/ui/DotLine'
import { Fold } from '@/ui/Fold'
import { Note } from '@/ui/Note'
import type { AiOutputEvidence, AiSource } from '../aiProvenanceService'
import styles from './Evidence.module.css'

/**
 * Caps how many sources are drawn: of 75 the first 60 are shown, and nothing tells of the other
 * 15.
 */
const MOST_SOURCES = 60

interface EvidenceProps {
  evidence: AiOutputEvidence
  children?: ReactNode
}

/** What an output was based on. */
export function Evidence({ evidence, children }: EvidenceProps) {
  const { t } = useTranslation('aiProvenance')
  // Evidence may lack any of these lists, and an empty one then stands in, so their lengths can be
  // read below.
  const { sources = [], calculatorOutputs = [], toolCalls = [], validationNotes = [] } = evidence
  return (
    <div className={styles.evidence}>
      <b>{t('sourcesTitle')}</b>
      {sources.length === 0 ? (
        <Note>{t('noSources')}</Note>
      ) : (
        <ul>
          {sources.slice(0, MOST_SOURCES).map((source, place) => (
            // Two may be alike, and they keep their order.
            // oxlint-disable-next-line react/no-array-index-key
            <li key={place}>
              <Source source={source} />
            </li>
          ))}
        </ul>
      )}
      {calculatorOutputs.length > 0 && (
        <>
          <b>{t('calculators')}</b>
          <CodeBlock>{JSON.stringify(calculatorOutputs, null, 1)}</CodeBlock>
        </>
      )}
      {toolCalls.length > 0 && (
        <p>
          {t('tools')}:{' '}
          {toolCalls
            .map(({ tool, results }) => `${codeText('aiProvenance', 'tool', tool)} (${results ?? ''})`)
            .join('، ')}
        </p>
      )}
      {validationNotes.length > 0 && (
        <p>
          {t('validationNotes')}:{' '}
          {validationNotes.map((note, place) => (
            <span key={note}>
              {place > 0 && '، '}
              <FailureText>{note}</FailureText>
            </span>
          ))}
        </p>
      )}
      <div>
        {t('context')}: <CodeBlock>{JSON.stringify(evidence.context ?? null)}</CodeBlock>
      </div>
      <Fold title={t('rawOutput')}>
        <CodeBlock>{evidence.rawOutput}</CodeBlock>
      </Fold>
      {children}
    </div>
  )
}

function Source({ source: { kind, title, label, code, id, url, cited } }: { source: AiSource }) {
  const { t } = useTranslation('aiProvenance')
  // A model may have found the address: only web pages and the library's own are opened.
  const isPage = url && /^(https?:\/\/|\/(?![/\\]))/i.test(url)
  // The first of title, label, code and id that is not null or undefined names the source, so an
  // empty title still counts.
  return (
    <DotLine>
      {codeText('aiProvenance', 'sourceKind', kind)}
      {title ?? label ?? code ?? id}
      {isPage && (
        <a href={url} target="_blank" rel="noopener noreferrer">
          {t('link')}
        </a>
      )}
      {cited && t('cited')}
    </DotLine>
  )
}
