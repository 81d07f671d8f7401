import { expect, test, vi } from 'vitest'
import { takeBelow } from './takeBelow'

test('what follows a title at the end of a page goes on whole, with its title', () => {
  const end = 100
  vi.spyOn(Element.prototype, 'getBoundingClientRect').mockImplementation(function (this: Element) {
    const isAbove = this.matches('h2, p')
    return (isAbove ? { top: 0, bottom: end } : { top: end + 1, bottom: end + 50 }) as DOMRect
  })
  const page = document.createElement('div')
  page.innerHTML = `<p>Before</p><h2>Results</h2>
    <table><colgroup><col><col></colgroup><tbody><tr><td>Slope</td><td><img alt=""></td></tr></tbody></table>
    <div><img alt="Plan"></div>`.replace(/\n */g, '')
  const next = takeBelow(page, { bottom: end }) as HTMLElement
  expect(page.innerHTML).toBe('<p>Before</p>')
  expect([...next.querySelectorAll('h2, col, td, img')].map(({ localName }) => localName)).toEqual([
    'h2',
    'col',
    'col',
    'td',
    'td',
    'img',
    'img',
  ])
})
