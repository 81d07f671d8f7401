import { Fragment } from 'react'

const HEADING = /^#{1,4}\s+/

/** A reply's text: lines that begin with "#" are headings, those with "-" points of a list, and **words** stand out. */
export function AssistantText({ text }: { text: string }) {
  return text.split('\n').map((line, place) => {
    const isHeading = HEADING.test(line)
    const words = emphasized(line.replace(HEADING, '').replace(/^\s*[-*]\s+/, '• '))
    return (
      // Lines never change their order.
      // oxlint-disable-next-line react/no-array-index-key
      <Fragment key={place}>
        {place > 0 && '\n'}
        {isHeading ? <b>{words}</b> : words}
      </Fragment>
    )
  })
}

const emphasized = (line: string) =>
  line.split(/\*\*([^*]+)\*\*/).map((part, place) =>
    // oxlint-disable-next-line react/no-array-index-key
    place % 2 === 1 ? <b key={place}>{part}</b> : part,
  )
