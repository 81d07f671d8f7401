import react from '@vitejs/plugin-react'
import { fileURLToPath } from 'node:url'
import { defineConfig, type Plugin } from 'vite'

const FIRST = 'firstLanguage'

/** Has the page choose its language, and ask for the texts, while the rest of the application is on its way. */
const textsFirst: Plugin = {
  name: 'texts-first',
  apply: 'build',
  transformIndexHtml: (_, { bundle = {} }) =>
    Object.values(bundle)
      .filter(({ name }) => name === FIRST)
      .map(({ fileName }) => ({
        tag: 'script',
        attrs: { type: 'module', async: true, crossorigin: true, src: `/${fileName}` },
        injectTo: 'head',
      })),
}

/** Each line of an icon is numbered at random for React, which needs that only where lines may change places. */
const iconsWithoutKeys: Plugin = {
  name: 'icons-without-keys',
  apply: 'build',
  transform: {
    filter: { id: /lucide-react.*icons/ },
    handler: (code) => code.replaceAll(/, key: "\w+"/g, ''),
  },
}

export default defineConfig({
  plugins: [react(), textsFirst, iconsWithoutKeys],
  resolve: { alias: { '@': fileURLToPath(new URL('src', import.meta.url)) } },
  build: {
    target: 'es2022',
    outDir: 'dist/app',
    // `/assets` is a page.
    assetsDir: 'built',
    license: { fileName: 'licences.txt' },
    rolldownOptions: {
      output: {
        // Where the network is slow, each file costs a moment, however small it is. So what loads together is one file.
        codeSplitting: {
          groups: [
            // React notes where it starts, for which the engine reads its whole file once more. In a file of its own that
            // is soon done. Devices keep it, and the backend's client, when only the application changes.
            { name: 'react', test: /node_modules\/(react|react-dom|scheduler)\// },
            { name: 'backend', test: /node_modules\/@supabase\// },
            { name: FIRST, test: /firstLanguage|deviceStorage|preload-helper/ },
            { name: 'start', tags: ['$initial'] },
            // What most people see first when they have signed in.
            { name: 'frame', test: /SignedInFrame\.tsx|DashboardPage\.tsx/ },
            // What a dozen pages need will soon be needed. The assets and the plans have a dozen pages of their own.
            { name: 'shared', test: /^(?!.*\/src\/(assets|planning)\/)/, minShareCount: 12 },
            // What the pages of one area ask the backend, and how its records read.
            {
              name: (file) =>
                /\/src\/(\w+)\/\w+(?:Service|Repository|Records|Badges|Refusal)\.ts$/.exec(file)?.[1],
              minShareCount: 2,
              debugName: 'areas',
            },
          ],
        },
      },
    },
  },
})
