/*
 * Draws a lift plan's radius, height and sling angle as an SVG side view. Each typed text gives
 * its first number, or a default where it has none, and from these come the boom, the hook, the
 * slings and the edges of the picture.
 */
import { useTranslation } from 'react-i18next'
import { numbersIn } from './liftPlanFields'

/** Drawing units for a metre. The crane stands at 60, the ground lies at 250. */
const METRE = 16
const CRANE = 60
const GROUND = 250

/**
 * A lift from the side. It runs from left to right in every language, and the picture grows until the whole lift is in
 * it.
 */
export function LiftDiagram({ details }: { details: Partial<Record<string, string>> }) {
  const { t } = useTranslation('engineering')
  const { radiusM, liftHeightM, slingAngleDeg } = details
  // The defaults only shape the drawing. The labels print the typed text, or a question mark, so
  // an assumed radius is not shown as a given one.
  const [radius = 10] = numbersIn(radiusM)
  const [height = 8] = numbersIn(liftHeightM)
  const [angle = 60] = numbersIn(slingAngleDeg)
  const tip = CRANE + radius * METRE
  // The boom ends four metres above the load. With the defaults the tip is at x 220, the boom top
  // at y 58 and the load at y 122.
  const boomTop = GROUND - (height + 4) * METRE
  const load = GROUND - height * METRE
  // The slings drop 40 units, so at 60° each one reaches about 23 units to its side.
  const spread = 40 / Math.tan((angle * Math.PI) / 180) || 20
  // Three units for a metre, not `METRE`, and 200 at most: the circle marks that there is a zone,
  // not its true size.
  const zone = Math.min(200, radius * 3)
  // The 70 units leave room for the angle's label. A radius of 30 m puts the tip at 540 and, at
  // 60°, the right edge at about 633.
  const right = Math.max(520, tip + Math.max(zone, spread + 70))
  // Turns negative for a high lift: 20 m puts the boom top at -134 and the upper edge at -144.
  const top = Math.min(0, boomTop - 10)
  const bottom = Math.max(280, GROUND + zone + 10)
  // The width stays 520 and the height follows the proportions of the view box, so a larger lift
  // shrinks evenly instead of being distorted.
  return (
    <svg
      direction="ltr"
      width="520"
      height={(520 * (bottom - top)) / right}
      viewBox={`0 ${top} ${right} ${bottom - top}`}
      fontFamily="Arial"
      fontSize="11"
      role="img"
      aria-label={t('plan.diagramNote')}
    >
      <line x1="0" y1={GROUND} x2={right} y2={GROUND} stroke="#555" />
      <rect x="30" y="220" width="60" height="30" fill="#f5b400" stroke="#333" />
      <line x1={CRANE} y1="220" x2={tip} y2={boomTop} stroke="#d98c00" strokeWidth="5" />
      <line x1={tip} y1={boomTop} x2={tip} y2={load - 40} stroke="#333" />
      <line x1={tip} y1={load - 40} x2={tip - spread} y2={load} stroke="#333" />
      <line x1={tip} y1={load - 40} x2={tip + spread} y2={load} stroke="#333" />
      <rect x={tip - spread - 6} y={load} width={2 * spread + 12} height="22" fill="#9ec5fe" stroke="#333" />
      <circle cx={tip} cy={load + 11} r="3" fill="#c00" />
      <text x={tip + 6} y={load + 15}>
        COG
      </text>
      <line x1={CRANE} y1="264" x2={tip} y2="264" stroke="#06c" />
      <text x={(CRANE + tip) / 2 - 20} y="276" fill="#06c">
        R = {radiusM || '?'} m
      </text>
      {slingAngleDeg && (
        <text x={tip + spread + 12} y={load + 4}>
          {slingAngleDeg}°
        </text>
      )}
      <text x={tip + 8} y={(GROUND + load) / 2}>
        H = {liftHeightM || '?'} m
      </text>
      <circle cx={tip} cy={GROUND} r={zone} fill="none" stroke="#c00" strokeDasharray="6 4" />
      <text x={tip > 380 ? 8 : right - 120} y={top + 18} fill="#c00">
        - - {t('plan.exclusionZone')}
      </text>
    </svg>
  )
}
