// Runs in the page: what waits for an idle moment waits until `goOn` is called.
{
  const held = []
  globalThis.requestIdleCallback = (work) => held.push(work)
  globalThis.goOn = () => {
    globalThis.requestIdleCallback = (work) => setTimeout(work)
    for (const work of held) setTimeout(work)
  }
}
