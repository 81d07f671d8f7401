// First, so that the texts are on their way while the rest starts.
import { translationsReady } from './core/translations'
// Registers the system bars of the phone's shell; a browser has a stand-in.
import '@capacitor/core'
import { StrictMode } from 'react'
import { createRoot } from 'react-dom/client'
import { AppRoot } from './app/AppRoot'
import './ui/theme.css'

const root = document.getElementById('root')
if (!root) throw new Error('Root element #root not found.')

const render = () =>
  createRoot(root).render(
    <StrictMode>
      <AppRoot />
    </StrictMode>,
  )
translationsReady.then(render, render)
