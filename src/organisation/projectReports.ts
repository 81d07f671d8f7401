import i18next from 'i18next'
import { projectsRepository } from './projectsRepository'
import { day, report, requireData } from './reportTable'

export const projects = report({
  read: async () => (await requireData(projectsRepository.list())).projects,
  project: ({ id }) => id,
  columns: {
    project: ({ name }) => name,
    code: ({ code }) => code,
    site: ({ siteName }) => siteName ?? i18next.t('projects:headOffice'),
    client: ({ clientName }) => clientName,
    mocReference: ({ mocReference }) => mocReference,
    start: ({ startDate }) => day(startDate),
    end: ({ endDate }) => day(endDate),
    manager: ({ managerName }) => managerName,
    status: ({ status }) => i18next.t(`projects:projectStatus.${status}`),
  },
})
