/*
 * Renders a bare sign-in form, the baseline against which opening times are compared.
 */
import { createRoot } from 'react-dom/client'

createRoot(document.getElementById('root')!).render(
  <form>
    <input name="email" aria-label="Email" />
    <input name="password" aria-label="Password" />
    <button type="submit">Sign in</button>
  </form>,
)
