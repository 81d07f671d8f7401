/** Can end work that never ends by itself. A hosted project has none, and ends the whole function instead. */
function findStopwatch() {
  try {
    const vm = process.getBuiltinModule('node:vm')
    vm.runInNewContext('0', {}, { timeout: 1000 })
    return vm
  } catch {
    return null
  }
}

const stopwatch = findStopwatch()

/** Does work that nobody else can interrupt, and throws when it takes longer than it may. */
export const withinTime = <T>(timeout: number, work: () => T): T =>
  stopwatch ? (stopwatch.runInNewContext('work()', { work }, { timeout }) as T) : work()
