const APPLICATION = document.title

/** For the `ref` of a page's heading: the window is called like the page, also once the heading is translated. */
export function nameWindow(heading: HTMLElement | null) {
  const name = () => {
    document.title = `${heading!.textContent} · ${APPLICATION}`
  }
  name()
  const observer = new MutationObserver(name)
  observer.observe(heading!, { childList: true, characterData: true, subtree: true })
  return () => {
    observer.disconnect()
    document.title = APPLICATION
  }
}
