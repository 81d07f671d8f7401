import { Children, Fragment, type ReactNode } from 'react'

/** The parts of a line, a point between them. Each reads in its own direction and leaves the order alone. */
export const Dotted = ({ children }: { children: ReactNode }) =>
  Children.toArray(children).map((part, place) => (
    <Fragment key={place}>
      {place > 0 && ' · '}
      <bdi>{part}</bdi>
    </Fragment>
  ))
