// Runs in the page: notes when the form stands there, with nothing over it, ready to be typed into and sent.
function isInReach(control) {
  const { x, y, width, height } = control.getBoundingClientRect()
  return !control.disabled && control.contains(document.elementFromPoint(x + width / 2, y + height / 2))
}

function lookForForm() {
  const controls = document.querySelectorAll('form :is([name=email], [name=password], [type=submit])')
  if (controls.length === 3 && [...controls].every(isInReach)) globalThis.usableAfter ??= performance.now()
  return globalThis.usableAfter
}

new MutationObserver((_, observer) => lookForForm() && observer.disconnect()).observe(document, {
  attributes: true,
  childList: true,
  subtree: true,
})

// What a style sheet uncovers changes no element.
const lookAgain = () => lookForForm() || requestAnimationFrame(lookAgain)
requestAnimationFrame(lookAgain)
