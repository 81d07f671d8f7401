/*
 * Draws one loaded overview as a band of tiles, three working cards and, where there are any, a
 * list of objects with repeated findings. Tiles and cards read the same value, so their numbers
 * come from one answer. The cards share one action and one reload: a change reported by any of
 * them reads the whole overview again, and an error of the action stands at the top of the page.
 */
import { CircleAlert, ClipboardCheck, Gauge, ShieldCheck } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { ErrorMessage } from '@/core/ErrorMessage'
import { TranslatedText } from '@/core/TranslatedText'
import { textIn } from '@/core/translations'
import { useAction } from '@/core/useAction'
import { useLoaded } from '@/core/useLoaded'
import { useOrgLists } from '@/organisation/useOrgLists'
import { Card } from '@/ui/Card'
import { DotLine } from '@/ui/DotLine'
import { Emphasis } from '@/ui/Emphasis'
import { Line, Lines } from '@/ui/Lines'
import { LoadingState } from '@/ui/LoadingState'
import { NotLoaded } from '@/ui/NotLoaded'
import { Note } from '@/ui/Note'
import { PageLayout } from '@/ui/PageLayout'
import { Tile } from '@/ui/Tile'
import { TileBand } from '@/ui/TileBand'
import { ChecksCard } from './assurance/ChecksCard'
import { EffectivenessCard } from './assurance/EffectivenessCard'
import { PlansCard } from './assurance/PlansCard'
import { assuranceService, pageOf } from './assuranceService'

/** Whether controls and actions work, apart from whether they were inspected. */
export function AssurancePage() {
  // The language is needed beside the translations because a repeated object brings its own label
  // in two languages, and textIn picks between them.
  const { t, i18n } = useTranslation('assurance')
  // The three states are tested apart below: a failure that comes while a value is still held
  // shows the offer to try again above the cards, not in place of them.
  const { value, failure, hasAnswered, reload } = useLoaded(() => assuranceService.overview())
  const { people } = useOrgLists({ people: true })
  const action = useAction()
  // Given to all three cards alike, so that none keeps an error or a reload of its own.
  const manner = { action, onChanged: reload }

  // The first tile counts the checks that are PLANNED, while the card below gets all of them: of
  // five checks with two PLANNED, the tile says 2 and the card receives five. The tile for
  // ineffective ones turns to the danger tone from 1 upwards.
  return (
    <PageLayout wide title={t('title')} subtitle={t('subtitle')}>
      <ErrorMessage>{action.error}</ErrorMessage>
      {!hasAnswered && <LoadingState />}
      {failure !== '' && <NotLoaded onTryAgain={reload}>{t('loadError')}</NotLoaded>}
      {value && (
        <>
          <Note>{t('basis')}</Note>
          <TileBand>
            <Tile
              icon={ClipboardCheck}
              value={value.checks.filter(({ status }) => status === 'PLANNED').length}
              label={t('kpi.open')}
            />
            <Tile icon={Gauge} value={value.effectiveness.length} label={t('kpi.pendingEffectiveness')} />
            <Tile
              icon={CircleAlert}
              value={value.ineffective90}
              label={t('kpi.ineffective90')}
              tone={value.ineffective90 > 0 ? 'danger' : 'none'}
            />
            <Tile icon={ShieldCheck} value={value.effective90} label={t('kpi.effective90')} />
          </TileBand>
          <PlansCard plans={value.plans} {...manner} />
          <ChecksCard checks={value.checks} plans={value.plans} people={people} {...manner} />
          <EffectivenessCard items={value.effectiveness} {...manner} />
          {value.repeated.length > 0 && (
            <Card title={t('repeated.title')} note={t('repeated.hint')}>
              <Lines>
                {value.repeated.map((object) => (
                  <Line key={object.objectId} end={<Link to="/moc">{t('repeated.moc')}</Link>}>
                    <DotLine>
                      {t(`object.${object.objectType}`)}
                      <Link to={pageOf(object)}>
                        <TranslatedText text={textIn(i18n.language, object.label, object.labelAr)} />
                      </Link>
                      <Emphasis tone="danger">{t('repeated.findings', { count: object.findings })}</Emphasis>
                    </DotLine>
                  </Line>
                ))}
              </Lines>
            </Card>
          )}
        </>
      )}
    </PageLayout>
  )
}
