// First, so that the texts are on their way while the rest starts.
import { translationsReady } from './core/translations'
// Registers the system bars of the phone's shell; a browser has a stand-in.
import '@capacitor/core'
import './core/randomIds'
import { StrictMode, type ReactNode } from 'react'
import { createRoot } from 'react-dom/client'
import { AppRoot } from './app/AppRoot'
import { PageErrorBoundary } from './core/PageErrorBoundary'
import './ui/theme.css'

const root = document.getElementById('root')
if (!root) throw new Error('Root element #root not found.')

const render = (content: ReactNode) => createRoot(root).render(<StrictMode>{content}</StrictMode>)

/** Without its texts the application is a page whose code could not be fetched. */
function Failed({ error }: { error: unknown }): never {
  throw error
}

translationsReady.then(
  () => render(<AppRoot />),
  (error: unknown) =>
    render(
      <PageErrorBoundary>
        <Failed error={error} />
      </PageErrorBoundary>,
    ),
)
