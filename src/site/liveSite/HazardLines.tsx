import { Link } from 'react-router'
import { codeText } from '@/core/codeText'
import { TranslatedText } from '@/core/TranslatedText'
import { typedText } from '@/core/typedText'
import { DotLine } from '@/ui/DotLine'
import { Line, Lines } from '@/ui/Lines'
import type { Hazard } from './liveSiteService'

/** What somebody has seen and nobody has put right. */
export const HazardLines = ({ hazards }: { hazards: Hazard[] }) => (
  <Lines>
    {hazards.map(({ id, severity, location, description }) => (
      <Line key={id}>
        <DotLine>
          <Link to={`/observations?focus=${id}`}>{codeText('hseRegisters', 'severity', severity)}</Link>
          {typedText(location) || '—'}
          <TranslatedText text={description} />
        </DotLine>
      </Line>
    ))}
  </Lines>
)
