/** The phrases of a list that is written as one text, with commas between them. */
export const listed = (text: string) => text.split(/,\s+/)
