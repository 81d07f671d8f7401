import type { ReactNode } from 'react'
import { inOwnDirection } from './inOwnDirection'
import styles from './document.module.css'

interface DocumentTableProps {
  rows: { id: string; name: string; content: ReactNode }[]
  /** What stands there when there is no row. */
  none: string
}

/** What there is to say under each name or code. */
export function DocumentTable({ rows, none }: DocumentTableProps) {
  if (!rows.length) return <p>{none}</p>
  return (
    <table className={styles.table}>
      <tbody>
        {rows.map(({ id, name, content }) => (
          <tr key={id}>
            <th scope="row">
              <bdi>{name}</bdi>
            </th>
            <td>{inOwnDirection(content)}</td>
          </tr>
        ))}
      </tbody>
    </table>
  )
}
