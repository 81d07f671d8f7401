import { serve } from '../shared/serve.ts'
import { handler } from './handler.ts'

serve(handler)
