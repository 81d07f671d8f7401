/** Why a file's text cannot be read, in words for whoever asked. */
export class Unreadable extends Error {
  constructor(message = 'This file is damaged or holds too much to read.', options?: ErrorOptions) {
    super(message, options)
  }
}

/** A file that shows its text only as a picture. */
export class NeedsOcr extends Unreadable {
  constructor() {
    super('This file is a scan: reading its text needs OCR, which is not available.')
  }
}

export class NeedsPassword extends Unreadable {
  constructor() {
    super('This file is protected by a password.')
  }
}

/** In letters. A law of a hundred pages has about 300,000. */
export const MOST_TEXT = 3_000_000
