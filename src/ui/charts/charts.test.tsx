import { render, screen } from '@testing-library/react'
import { expect, test } from 'vitest'
import { BarChart } from '../BarChart'
import { DonutChart } from '../DonutChart'
import { LineChart } from '../LineChart'
import { RingGauge } from '../RingGauge'
import { niceAxisMax } from './niceAxisMax'

test.each([
  [0, true, 4],
  [3, true, 4],
  [7, true, 10],
  [12, true, 20],
  [36, true, 50],
  [150, true, 200],
  [1000, true, 1000],
  [0, false, 1],
  [0.3, false, 0.5],
  [3.5, false, 5],
])('an axis for values up to %d (whole: %s) ends at %d', (largest, isWhole, max) => {
  expect(niceAxisMax(largest, isWhole)).toBe(max)
})

const MONTHS = ['Jan', 'Feb', 'Mar', 'Apr']

const texts = (container: HTMLElement, selector: string) =>
  [...container.querySelectorAll(selector)].map(({ textContent }) => textContent)

test('bars stand where their values and months are, and the chart says its numbers', () => {
  const { container } = render(
    <BarChart
      categories={MONTHS}
      series={[
        { label: 'Incidents', color: 'red', values: [2, 0, null, 7] },
        { label: 'Near misses', color: 'grey', values: [1, 1, 1, 1] },
      ]}
    />,
  )
  expect(texts(container, 'rect title')).toEqual([
    'Incidents: 2',
    'Incidents: 7',
    ...Array<string>(4).fill('Near misses: 1'),
  ])
  expect(texts(container, 'svg > g > text')).toEqual(['0', '3', '5', '8', '10'])
  expect(screen.getByRole('img').getAttribute('aria-label')).toBe(
    'Incidents: Jan 2, Feb 0, Apr 7. Near misses: Jan 1, Feb 1, Mar 1, Apr 1',
  )
  // Four months of 65 units each, after 48 for the axis; 180 units of height for ten.
  const { x, y, width, height } = container.querySelector('rect')!.attributes as unknown as Record<
    string,
    Attr
  >
  expect([x, y, width, height].map((side) => Math.round(Number(side!.value) * 100) / 100)).toEqual([
    57.75, 156, 20.75, 36,
  ])
})

test('a missing value breaks its line, and one between two gaps is a dot', () => {
  const { container } = render(
    <LineChart
      categories={[...MONTHS, 'May', 'Jun']}
      series={[{ label: 'Opened', color: 'red', values: [1.5, 2, null, 3, null, 3.5] }]}
    />,
  )
  expect(container.querySelectorAll('polyline')).toHaveLength(1)
  expect([...container.querySelectorAll('circle')].map((dot) => dot.getAttribute('r'))).toEqual([
    '3.5',
    '3.5',
    '3.5',
    '5',
  ])
  expect(texts(container, 'circle title').at(-1)).toBe('Opened · Jun: 3.50')
  expect(texts(container, 'svg > g > text')).toEqual(['0.00', '1.25', '2.50', '3.75', '5.00'])
})

test('a donut lists the shares that it draws, and says when there is nothing', () => {
  const data = [
    { label: 'Open', value: 3, color: 'red' },
    { label: 'Cancelled', value: 0, color: 'grey' },
    { label: 'Done', value: 1, color: 'green' },
  ]
  const { container, rerender } = render(<DonutChart data={data} total="4" emptyMessage="No data yet." />)
  expect(texts(container, 'li')).toEqual(['Open 3 (75%)', 'Done 1 (25%)'])
  expect(container.querySelectorAll('circle')[1]!.getAttribute('transform')).toContain('rotate(180')
  rerender(<DonutChart data={[data[1]!]} total="0" emptyMessage="No data yet." />)
  expect(container.textContent).toBe('No data yet.')
})

test.each([
  [40, 0, 0],
  [0, 100, 0],
  [25, 100, 0.25],
  [400, 365, 1],
])('a ring for %d of %d is filled to %d', (value, max, share) => {
  const { container } = render(<RingGauge value={value} max={max} label="Days" display="400" />)
  expect(screen.getByRole('img', { name: 'Days: 400' })).toBeTruthy()
  const [arc, whole] = (
    container.querySelectorAll('circle')[1]?.getAttribute('stroke-dasharray') ?? '0 1'
  ).split(' ')
  expect(Number(arc) / Number(whole)).toBeCloseTo(share)
})
