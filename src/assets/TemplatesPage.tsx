/*
 * Shows the checklists in a searchable table and opens the pressed one as a card above it. The
 * page loads templates and types independently, and the card loads its own items once it is
 * mounted. The chosen template ties the two together: a row press stores it, and its id is the
 * card's key, so another choice builds a new card instead of updating the old one.
 */
import { useEffect, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { ErrorMessage } from '@/core/ErrorMessage'
import { textIn } from '@/core/translations'
import { useFinder } from '@/core/useFinder'
import { useLoaded } from '@/core/useLoaded'
import { Button } from '@/ui/Button'
import { Card } from '@/ui/Card'
import { DotLine } from '@/ui/DotLine'
import { Line, Lines } from '@/ui/Lines'
import { LoadingState } from '@/ui/LoadingState'
import { focusOn } from '@/ui/moveFocusTo'
import { NotLoaded } from '@/ui/NotLoaded'
import { PageLayout } from '@/ui/PageLayout'
import { SearchField } from '@/ui/SearchField'
import { StatusBadge } from '@/ui/StatusBadge'
import { Table } from '@/ui/Table'
import { assetService, type InspectionTemplate } from './assetService'

/**
 * Impacts are shown in two tones by their ending: PERMIT_BLOCKING and ASSET_USE_BLOCKING look like
 * BLOCKED, while the others, such as OBSERVATION, look like PLANNED. Adapting passes just the id
 * on; NewTemplatePage reads the content again.
 */
function TemplateCard({ template }: { template: InspectionTemplate }) {
  const { t, i18n } = useTranslation('assetPages')
  const navigate = useNavigate()
  // Asked from within the card, so items are fetched for an opened checklist and not for every row
  // of the table.
  const items = useLoaded(() => assetService.getTemplateItems(template.id), [template.id])
  const place = useRef<HTMLDivElement>(null)
  // It stands above the list, in which its row may have been pressed far below.
  useEffect(() => {
    // Runs once per mount, which is enough because the page keys the card by template id. Without
    // that key a second choice would neither scroll nor move the focus. The ref is set by then, as
    // the div is rendered whatever the items' state.
    place.current!.scrollIntoView({ block: 'center' })
    focusOn(place.current!)
  }, [])
  return (
    <div ref={place}>
      <Card
        title={`${textIn(i18n.language, template.name, template.nameAr)} · v${template.version}`}
        note={template.sourceNote ?? undefined}
      >
        {!items.hasAnswered && <LoadingState />}
        {items.failure && <NotLoaded onTryAgain={items.reload}>{t('inspection.notLoaded')}</NotLoaded>}
        <Lines>
          {items.value?.map(({ id, position, name, nameAr, answerType, impact, isRequired }) => (
            <Line
              key={id}
              end={
                <StatusBadge status={impact.endsWith('_BLOCKING') ? 'BLOCKED' : 'PLANNED'}>
                  {t(`impact.${impact}`)}
                </StatusBadge>
              }
            >
              {`${position}. ${textIn(i18n.language, name, nameAr)}`}
              <DotLine>
                {t(`answerType.${answerType}`)}
                {!isRequired && t('templates.optional')}
              </DotLine>
            </Line>
          ))}
        </Lines>
        <div>
          <Button variant="ghost" onClick={() => navigate(`/assets/templates/new?copyFrom=${template.id}`)}>
            {t('templates.adaptAction')}
          </Button>
        </div>
      </Card>
    </div>
  )
}

/** The checklists by which assets are inspected. */
export function TemplatesPage() {
  const { t, i18n } = useTranslation('assetPages')
  const navigate = useNavigate()
  const templates = useLoaded(() => assetService.listTemplates())
  const types = useLoaded(() => assetService.listTypes())
  // Also picks the table's empty message: with text in the field an empty table means nothing
  // matched, without it that there are no checklists.
  const [search, setSearch] = useState('')
  // Holds the whole template and not a row of the table, so the card stays open when a search
  // hides its row.
  const [chosen, setChosen] = useState<InspectionTemplate | null>(null)
  // Gives a dash while the types are loading, when they failed, or when the id is not among them,
  // so the table can do without them.
  const typeOf = ({ assetTypeId }: InspectionTemplate) => {
    const type = types.value?.find(({ id }) => id === assetTypeId)
    return type ? textIn(i18n.language, type.name, type.nameAr) : '—'
  }
  const isFound = useFinder(search)
  // Both names of a template are searched, but its type only as the table displays it in the
  // current language. Until the types arrive, a search by type therefore finds nothing, and the
  // rows appear once they do.
  const shown = (templates.value ?? []).filter((template) =>
    isFound([template.name, template.nameAr, typeOf(template)]),
  )
  // Waits for the templates alone. If they fail, the page still appears, with the error above an
  // empty table.
  if (!templates.hasAnswered) return <LoadingState fullHeight />
  return (
    <PageLayout
      wide
      title={t('templates.title')}
      subtitle={t('templates.subtitle')}
      actions={<Button onClick={() => navigate('/assets/templates/new')}>{t('templates.newAction')}</Button>}
    >
      <ErrorMessage>{templates.failure}</ErrorMessage>
      {chosen && <TemplateCard key={chosen.id} template={chosen} />}
      <SearchField label={t('templates.search')} value={search} onChange={setSearch} />
      <Table
        data={shown}
        getRowId={({ id }) => id}
        emptyMessage={t(search ? 'templates.emptyFiltered' : 'templates.empty')}
        onRowClick={setChosen}
        columns={[
          {
            key: 'name',
            header: t('columns.name'),
            width: '34%',
            render: ({ name, nameAr }) => <strong>{textIn(i18n.language, name, nameAr)}</strong>,
          },
          { key: 'type', header: t('columns.type'), width: '26%', render: typeOf },
          {
            key: 'version',
            header: t('templates.version'),
            width: '10%',
            onPhone: 'line',
            // The bdi element isolates the Latin text, so v3 keeps its order within a
            // right-to-left page.
            render: ({ version }) => <bdi>{`v${version}`}</bdi>,
          },
          {
            key: 'scope',
            header: t('templates.scope'),
            width: '17%',
            onPhone: 'line',
            // A template without an organizationId belongs to no single organisation and is
            // labelled as global.
            render: ({ organizationId }) => t(organizationId ? 'templates.own' : 'templates.global'),
          },
          {
            key: 'status',
            header: t('columns.status'),
            width: '13%',
            onPhone: 'state',
            render: ({ status }) => (
              <StatusBadge status={status}>{t(`templateStatus.${status}`)}</StatusBadge>
            ),
          },
        ]}
      />
    </PageLayout>
  )
}
