/** A `ref` for what can be wider than its room: only then Tab stops there, and the arrow keys move it. */
export function stopWhileWide(frame: HTMLElement | null) {
  const observer = new ResizeObserver(() => {
    if (frame!.scrollWidth > frame!.clientWidth) frame!.tabIndex = 0
    else frame!.removeAttribute('tabindex')
  })
  for (const part of [frame!, ...frame!.children]) observer.observe(part)
  return () => observer.disconnect()
}
