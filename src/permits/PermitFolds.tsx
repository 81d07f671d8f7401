import { IsolationPlans } from './isolation/IsolationPlans'
import { FormItems } from './rules/FormItems'
import { PermitRules } from './rules/PermitRules'
import { TemplateVersions } from './rules/TemplateVersions'
import type { PermitPage } from './usePermitPage'

/** What stands below the list: what is locked away, and what permits are held to. */
export const PermitFolds = ({ page }: { page: PermitPage }) => (
  <>
    {!page.isMissing && <IsolationPlans page={page} />}
    <PermitRules page={page} />
    {page.canManage && (
      <>
        <FormItems page={page} />
        <TemplateVersions page={page} />
      </>
    )}
  </>
)
