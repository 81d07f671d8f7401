// Builds what `npm start` runs: the application and its server, each in a folder of its own.
// Takes the folder to build into. Needs the packages, so it runs as a process of its own.
import { writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { build } from 'vite'
import { root } from './ready.mjs'

const [folder] = process.argv.slice(2)
// Whoever starts us may have said otherwise, as the tests do, and would get React's slow development half.
process.env.NODE_ENV = 'production'

const common = { root, logLevel: 'warn' }

// `npm run bench` watches how much a page loads; here a warning would only puzzle whoever starts the application.
const application = await build({
  ...common,
  build: { outDir: join(folder, 'app'), chunkSizeWarningLimit: 2000 },
})
// Which files each script was made from, for `npm run bench`.
const contents = application.output.map(({ fileName, moduleIds }) => [fileName, moduleIds])
writeFileSync(join(folder, 'contents.json'), JSON.stringify(Object.fromEntries(contents)))
await build({
  ...common,
  build: {
    ssr: 'local/main.ts',
    outDir: join(folder, 'server'),
    // One file, read whole at the start, so that a later build does not disturb a server that runs.
    rolldownOptions: { output: { codeSplitting: false } },
  },
})
