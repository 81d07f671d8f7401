/** Answers how to give the focus back to where it was. A field inside that already has it keeps it. */
export function moveFocusTo(element: HTMLElement): () => void {
  const before = document.activeElement as HTMLElement | null
  if (!element.contains(before)) element.focus()
  return () => before?.focus()
}

export const isTyping = () => document.activeElement?.matches('input, textarea') ?? false
