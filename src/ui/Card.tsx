import type { ReactNode } from 'react'
import styles from './Card.module.css'
import { Note } from './Note'

interface CardProps {
  title?: ReactNode
  /** What the card is for, under its title. */
  note?: ReactNode
  children?: ReactNode
}

export function Card({ title, note, children }: CardProps) {
  return (
    <section className={styles.card}>
      {(title || note) && (
        <header className={styles.header}>
          {title && <h2 className={styles.title}>{title}</h2>}
          {note && <Note>{note}</Note>}
        </header>
      )}
      {children}
    </section>
  )
}
