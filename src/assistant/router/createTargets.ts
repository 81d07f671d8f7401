import i18next from 'i18next'
import { listed } from '../matching/listed'
import { hasPhrase } from '../matching/words'
import { asks } from './asks'

/** What somebody may ask to create: the words for it, and the page that creates it. The first that fits counts. */
const CREATE_TARGETS = {
  emergency: ['طوارئ, طواري, عن حريق, emergency, report a fire, report an explosion', '/emergency'],
  observation: [
    'ملاحظه, مخالفه, فعل غير امن, ظرف غير امن, عن خطر, observation, unsafe, report a hazard',
    '/observations',
  ],
  incident: ['حادث, اصابه, اصيب, مصاب, اتعور, incident, accident, injur, near miss', '/incidents'],
  client: ['عميل, client, customer', '/clients'],
  project: ['مشروع, موقع, project, site', '/projects'],
  task: ['مهمه, task', '/tasks/new'],
  methodStatement: ['بيان طريقه, طريقه عمل, method statement', '/method-statements'],
  riskAssessment: ['تقييم مخاطر, تقييم المخاطر, risk assessment', '/risk-assessments'],
  asset: ['اصل, معده, معدات, asset, equipment', '/assets/new'],
  inspection: ['فحص, inspection', '/assets'],
  toolbox: ['محاضره, توعيه, toolbox', '/toolbox-talks'],
  capa: ['تصحيحي, corrective, capa', '/corrective-actions'],
  moc: ['تغيير, moc, change request', '/moc'],
  worker: ['عامل, عمال, worker', '/workers'],
  contractor: ['مقاول, contractor', '/contractors'],
  chemical: ['كيماوي, كيميائي, chemical', '/chemicals'],
  drill: ['خطه طوارئ, تمرين, اخلاء, drill, emergency plan', '/emergency-preparedness'],
  user: ['مستخدم, user, invite', '/people'],
  permit: ['تصريح, permit', '/permits'],
} as const

type Target = keyof typeof CREATE_TARGETS

/** Whoever reports a danger names these as what it concerns, and wants none of them made. */
const CONCERNED: readonly Target[] = [
  'client',
  'project',
  'task',
  'asset',
  'worker',
  'contractor',
  'chemical',
  'user',
  'permit',
]

/** What a question asks to create, and the page for it. What else is reported is an observation, without being named. */
export function createTargetIn(question: string) {
  const isReport = asks(question, 'report')
  const found = (Object.keys(CREATE_TARGETS) as Target[]).find(
    (key) => !(isReport && CONCERNED.includes(key)) && hasPhrase(question, listed(CREATE_TARGETS[key][0])),
  )
  const target = found ?? (isReport ? 'observation' : null)
  return (
    target && {
      label: i18next.t(`assistant:create.${target}`),
      to: CREATE_TARGETS[target][1],
    }
  )
}
