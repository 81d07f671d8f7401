// Serves the folder that it is given with the server that `npm start` has built.
import { fileURLToPath } from 'node:url'
import { start } from '../../dist/local/server/main.js'

await start(fileURLToPath(new URL('../..', import.meta.url)), process.argv[2])
