/*
 * Renders a list of hazards or of controls with the same markup, as both share one item type. The
 * caller chooses which through list and title, and these pass on to the card frame with the
 * remaining props.
 */
import { useTranslation } from 'react-i18next'
import { TranslatedText } from '@/core/TranslatedText'
import type { TaskHazard } from '../taskRepository'
import styles from './detail.module.css'
import { describeHazard } from './describeHazard'
import { TaskCard, type ListCardProps } from './TaskCard'

/**
 * list is narrowed to the two parts that hold TaskHazard items, so the compiler refuses this card
 * for any other part.
 */
interface HazardsCardProps extends ListCardProps {
  list: 'hazards' | 'controls'
  title: string
  items: TaskHazard[]
}

/** The hazards of the task, or the controls against them. */
export function HazardsCard({ items, ...card }: HazardsCardProps) {
  const { t, i18n } = useTranslation('tasks')
  return (
    <TaskCard {...card} none={items.length === 0 && t('report.none')}>
      <ul className={styles.hazards}>
        {items.map((item) => {
          // Title and description are resolved per item for the current language. The code stays
          // as stored and is isolated by bdi, so its direction cannot disturb the text around it.
          const { title, description } = describeHazard(item, i18n.language)
          return (
            <li key={item.id}>
              <strong>
                <bdi>{item.code}</bdi>
              </strong>
              {' - '}
              <TranslatedText text={title} />
              <TranslatedText as="div" className={styles.small} text={description} />
            </li>
          )
        })}
      </ul>
    </TaskCard>
  )
}
