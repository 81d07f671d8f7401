/** Some of a file's text. */
export interface Piece {
  text: string
  /** The page at which it goes on, counted from 0, and how many there are. None when this is the file's end. */
  next?: number
  pages?: number
}

/** What of a file has been read before. */
export interface Before {
  page: number
  letters: number
}
