import aiProvenance from './aiProvenance.json'
import assetPages from './assetPages.json'
import assets from './assets.json'
import assurance from './assurance.json'
import assistant from './assistant.json'
import auth from './auth.json'
import common from './common.json'
import compliance from './compliance.json'
import criticalControls from './criticalControls.json'
import dashboard from './dashboard.json'
import engineering from './engineering.json'
import governance from './governance.json'
import help from './help.json'
import hse from './hse.json'
import hsePages from './hsePages.json'
import hseRegisters from './hseRegisters.json'
import limits from './limits.json'
import media from './media.json'
import methodStatements from './methodStatements.json'
import moc from './moc.json'
import participation from './participation.json'
import people from './people.json'
import permits from './permits.json'
import policies from './policies.json'
import portal from './portal.json'
import privacy from './privacy.json'
import projects from './projects.json'
import records from './records.json'
import references from './references.json'
import registers from './registers.json'
import reports from './reports.json'
import settings from './settings.json'
import shell from './shell.json'
import sif from './sif.json'
import taskForms from './taskForms.json'
import taskResults from './taskResults.json'
import tasks from './tasks.json'
import timeLink from './timeLink.json'
import workforce from './workforce.json'

/** Every text, for the type check and for tests. The application fetches a namespace when a page first needs it. */
export default {
  aiProvenance,
  assetPages,
  assets,
  assurance,
  assistant,
  auth,
  common,
  compliance,
  criticalControls,
  dashboard,
  engineering,
  governance,
  help,
  hse,
  hsePages,
  hseRegisters,
  limits,
  media,
  methodStatements,
  moc,
  participation,
  people,
  permits,
  policies,
  portal,
  privacy,
  projects,
  records,
  references,
  registers,
  reports,
  settings,
  shell,
  sif,
  taskForms,
  taskResults,
  tasks,
  timeLink,
  workforce,
}
