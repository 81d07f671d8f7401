import { expect, test } from 'vitest'
import { networkOf } from './networkOf.ts'

const networkFrom = (address: string) =>
  networkOf(new Request('https://project.example', { headers: { 'cf-connecting-ip': address } }))

test('a household is one network, whichever of its long addresses it uses, and its neighbour is another', () => {
  const [one, other, neighbour] = ['2001:db8:7:1200::1', '2001:db8:7:12ff:a:b:c:d', '2001:db8:7:1300::1']
  expect(networkFrom(one!)).toBe(networkFrom(other!))
  expect(networkFrom(one!)).not.toBe(networkFrom(neighbour!))
  expect(networkFrom('10.1.1.1')).toBe('10.1.1.1')
})
