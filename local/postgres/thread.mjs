// The thread in which the server's database runs. `EngineThread` starts it, and asks one question at a time.
import { parentPort, workerData } from 'node:worker_threads'
import { openEngine } from './engine.mjs'

const engine = await openEngine(workerData)
engine.onNotification((channel) => parentPort.postMessage({ channel }))

parentPort.on('message', async ({ name, given }) => {
  try {
    parentPort.postMessage({ answer: await engine[name](...given) })
  } catch ({ message, code, detail, hint }) {
    parentPort.postMessage({ refusal: { message, code, detail, hint } })
  }
})
parentPort.postMessage({ answer: 'open' })
