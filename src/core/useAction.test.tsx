/*
 * Plays quick repeated presses against `useAction` with real click sequences. `Records` swaps its
 * button's text as soon as an action succeeds, and `Work` holds one action open until another is
 * pressed. The 50 ms between clicks lets promises settle and React render, so a later click meets
 * the new state.
 */
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { useRef, useState } from 'react'
import { expect, test, vi } from 'vitest'
import { ok } from './serviceResult'
import { useAction } from './useAction'

/** Its only button is always the next record's. */
function Records({ onChange }: { onChange: (record: string) => void }) {
  const [[first, ...others], setRecords] = useState<string[]>(['A', 'B', 'C'])
  const { run } = useAction()
  const change = async () => {
    onChange(first!)
    return ok()
  }
  // The button has no key, so React keeps the same element and the second click lands on B.
  return <button onClick={() => run('change', change, { done: () => setRecords(others) })}>{first}</button>
}

test('the second click of a double click does not change the next record', async () => {
  const changed: string[] = []
  render(<Records onChange={(record) => changed.push(record)} />)
  const user = userEvent.setup({ delay: 50 })
  await user.dblClick(screen.getByText('A'))
  expect(changed).toEqual(['A'])
  await user.click(await screen.findByText('B'))
  expect(changed).toEqual(['A', 'B'])
})

/** "Save" takes until somebody has pressed the other one. */
function Work({ onStop }: { onStop: () => void }) {
  const { run } = useAction()
  const finish = useRef(() => {})
  // Stays pending until `finish.current` is called, which keeps `isRunning` true.
  const save = () => new Promise<ReturnType<typeof ok>>((resolve) => (finish.current = () => resolve(ok())))
  const stop = async () => {
    onStop()
    return ok()
  }
  const handleStop = () => run('stop', stop).then(() => finish.current())
  return (
    <>
      <button onClick={() => run('save', save)}>Save</button>
      <button onClick={handleStop}>Stop</button>
    </>
  )
}

test('whoever presses again and again while something else runs is heard once that is done', async () => {
  const stop = vi.fn()
  render(<Work onStop={stop} />)
  const user = userEvent.setup({ delay: 50 })
  await user.click(screen.getByText('Save'))
  // The first click is refused but ends the save, the second runs `stop`, and the third counts as
  // its repeat.
  await user.tripleClick(screen.getByText('Stop'))
  expect(stop).toHaveBeenCalledOnce()
})
