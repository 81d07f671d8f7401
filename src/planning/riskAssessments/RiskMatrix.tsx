/*
 * Draws a five by five table, severity upwards and likelihood to the right, with the number of
 * points in each cell. A cell's colours depend on its position alone, so an empty matrix is
 * coloured too.
 */
import { useTranslation } from 'react-i18next'
import styles from './levels.module.css'
import { riskLevel, riskLevelPalette } from './riskLevels'

export interface MatrixPoint {
  /**
   * A point with a null on either side equals no number of the scale and is counted nowhere.
   */
  severity: number | null
  likelihood: number | null
}

const SCALE = [1, 2, 3, 4, 5]

/** How many hazards stand where between harmless and deadly. */
export function RiskMatrix({ points }: { points: readonly MatrixPoint[] }) {
  const { t } = useTranslation('methodStatements')
  // Two points of severity 4 and likelihood 2 put a 2 in that cell; a count of zero is left blank.
  const countAt = (severity: number, likelihood: number) =>
    points.filter((point) => point.severity === severity && point.likelihood === likelihood).length
  return (
    <figure className={styles.figure}>
      <table className={styles.matrix} dir="ltr" aria-label={t('matrix.title')}>
        <tbody>
          {SCALE.toReversed().map((severity) => (
            <tr key={severity}>
              <th scope="row">{severity}</th>
              {SCALE.map((likelihood) => {
                // The assertion holds as long as riskLevel gives a level for each pair from 1 to
                // 5, since nothing else is asked for here.
                const { background, text } = riskLevelPalette[riskLevel(severity, likelihood)!]
                return (
                  <td key={likelihood} style={{ background, color: text }}>
                    <strong>{countAt(severity, likelihood) || ''}</strong>
                  </td>
                )
              })}
            </tr>
          ))}
          <tr>
            <th aria-hidden />
            {SCALE.map((likelihood) => (
              <th key={likelihood} scope="col">
                {likelihood}
              </th>
            ))}
          </tr>
        </tbody>
      </table>
      <figcaption>{t('matrix.axes')}</figcaption>
    </figure>
  )
}
