const APPLICATION = document.title

/** For the `ref` of a page's heading: the window and the page's part of it are called like it, also once it is translated. */
export function nameWindow(heading: HTMLElement | null) {
  const page = heading!.closest('main')
  const name = () => {
    document.title = `${heading!.textContent} · ${APPLICATION}`
    page?.setAttribute('aria-label', heading!.textContent)
  }
  name()
  const observer = new MutationObserver(name)
  observer.observe(heading!, { childList: true, characterData: true, subtree: true })
  return () => {
    observer.disconnect()
    document.title = APPLICATION
    page?.removeAttribute('aria-label')
  }
}
