import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { ErrorMessage } from '@/core/ErrorMessage'
import { Card } from '@/ui/Card'
import { PageLayout } from '@/ui/PageLayout'
import { IsolationPlans } from './isolation/IsolationPlans'
import { PermitList } from './PermitList'
import { FormItems } from './rules/FormItems'
import { PermitRules } from './rules/PermitRules'
import { TemplateVersions } from './rules/TemplateVersions'
import { usePermitPage } from './usePermitPage'
import { PermitWizard } from './wizard/PermitWizard'

interface WizardTarget {
  /** None for a new permit. */
  permitId: string | null
  step: number
}

/** Permits to work: asked for, approved, followed and closed. */
export function PermitsPage() {
  const { t } = useTranslation('permits')
  const page = usePermitPage()
  const [wizard, setWizard] = useState<WizardTarget | null>(null)
  const draft = page.permits.find(({ id }) => id === wizard?.permitId)

  function fillIn(permitId: string | null, step = 0) {
    setWizard({ permitId, step })
    window.scrollTo({ top: 0 })
  }

  return (
    <PageLayout wide title={t('title')} subtitle={wizard ? undefined : t('subtitle')}>
      <ErrorMessage>{page.error || page.failure}</ErrorMessage>
      {wizard ? (
        <Card>
          <PermitWizard
            key={wizard.permitId}
            permit={draft && page.detailsOf(draft)}
            page={page}
            startStep={wizard.step}
            onCreated={(permitId) => {
              page.setOpenId(permitId)
              fillIn(permitId, 1)
            }}
            onClose={() => setWizard(null)}
          />
        </Card>
      ) : (
        <>
          <PermitList page={page} onFillIn={fillIn} />
          <IsolationPlans page={page} />
          <PermitRules page={page} />
          {page.canManage && (
            <>
              <FormItems page={page} />
              <TemplateVersions page={page} />
            </>
          )}
        </>
      )}
    </PageLayout>
  )
}
