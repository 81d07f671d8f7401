import type { TFunction } from 'i18next'
import { ACTIVITY_KEYS } from '@/work/activities'

export interface HelpItem {
  name: string
  body: string
}

export interface HelpSection {
  id: string
  title: string
  items: HelpItem[]
}

/** The user guide in the language of `t`, with the activities that tasks are analysed for at its end. */
export function helpSections(t: TFunction<'help'>): HelpSection[] {
  const activities = ACTIVITY_KEYS.map((key) => ({
    name: t(`activities.items.${key}.name`),
    body: t(`activities.items.${key}.description`),
  }))
  return [
    ...t('sections', { returnObjects: true }),
    { id: 'activities', title: t('activities.title'), items: activities },
  ]
}

const says = (text: string, query: string) => text.toLowerCase().includes(query)

/** The sections and topics in which a query stands as it was typed. */
export function filterSections(sections: HelpSection[], search: string): HelpSection[] {
  const query = search.trim().toLowerCase()
  if (!query) return sections
  return sections.flatMap((section) => {
    if (says(section.title, query)) return section
    const items = section.items.filter(({ name, body }) => says(`${name} ${body}`, query))
    return items.length > 0 ? { ...section, items } : []
  })
}
