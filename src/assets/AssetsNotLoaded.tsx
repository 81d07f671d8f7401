/*
 * Stands in for assets that could not be read and offers the inspections that can be started from
 * checklists kept on the device. The outer component shows the failure with a way to try again and
 * reads the kept checklists; the inner card lists them with a search and leads to the inspection.
 * A caller can narrow the list, as the page of a single asset does.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { FailureText } from '@/core/FailureText'
import { fail, ok } from '@/core/serviceResult'
import { TranslatedText } from '@/core/TranslatedText'
import { useFinder } from '@/core/useFinder'
import { useLoaded } from '@/core/useLoaded'
import { Button } from '@/ui/Button'
import { Card } from '@/ui/Card'
import { Line, Lines } from '@/ui/Lines'
import { Note } from '@/ui/Note'
import { NotLoaded } from '@/ui/NotLoaded'
import { SearchField } from '@/ui/SearchField'
import { listReady, type ReadyChecklist } from './inspection/readyChecklists'

/**
 * Up to eight checklists are listed without a search field; the ninth brings it.
 */
const FEW = 8

interface AssetsNotLoadedProps {
  /** What is missing on the page. */
  children: string
  failure: string
  onTryAgain: () => Promise<unknown>
  /** Only the asset that the page is about. */
  only?: (checklist: ReadyChecklist) => boolean
}

/** Stands where assets could not be read, with what can be inspected all the same: their checklists are on this device. */
export function AssetsNotLoaded({ children, failure, onTryAgain, only = () => true }: AssetsNotLoadedProps) {
  // listReady gives a bare promise, while useLoaded works with results, so both outcomes are
  // wrapped. A failure here carries no text: the page already reports one, and this list is merely
  // an offer.
  const { value } = useLoaded<ReadyChecklist[]>(() =>
    listReady().then(
      (all) => ok(all),
      () => fail(''),
    ),
  )
  // Empty while the list is being read and when that fails, so the card appears only once there is
  // something to inspect.
  const ready = (value ?? []).filter(only)
  return (
    <>
      <NotLoaded onTryAgain={onTryAgain}>
        {children} <FailureText>{failure}</FailureText>
      </NotLoaded>
      {ready.length > 0 && <ReadyCard ready={ready} />}
    </>
  )
}

/**
 * Rendered only with at least one checklist, so it needs no text for an empty list.
 */
function ReadyCard({ ready }: { ready: ReadyChecklist[] }) {
  const { t } = useTranslation('assetPages')
  const navigate = useNavigate()
  const [search, setSearch] = useState('')
  const isFound = useFinder(search)
  // Name and code are both searched; an asset may be known by either.
  const shown = ready.filter(({ asset }) => isFound([asset.name, asset.assetCode]))
  return (
    <Card title={t('readyInspections.title')}>
      <Note>{t('readyInspections.note')}</Note>
      {ready.length > FEW && (
        <SearchField label={t('readyInspections.search')} value={search} onChange={setSearch} />
      )}
      <Lines>
        {shown.map(({ asset }) => (
          <Line
            key={asset.id}
            end={
              <Button variant="ghost" onClick={() => navigate(`/assets/${asset.id}/inspect`)}>
                {t('detail.startInspection')}
              </Button>
            }
          >
            <TranslatedText as="strong" text={asset.name} />
            <div>{asset.assetCode}</div>
          </Line>
        ))}
      </Lines>
    </Card>
  )
}
