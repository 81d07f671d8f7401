/** Of half a date a browser says nothing but that it is none. */
const isUnclear = ({ dataset, validity }: HTMLInputElement) => Boolean(dataset.unclear) || validity.badInput

/**
 * Goes to the first field of a button's form whose value nobody can mean, and tells whether there is one: it would be saved
 * as missing. Where there is no `form`, it is what stands beside the button.
 */
export function showUnclear(button: HTMLElement) {
  let form = button.closest('form') ?? button.parentElement
  while (form && !form.querySelector('input, select, textarea')) form = form.parentElement
  const unclear = [...(form?.querySelectorAll('input') ?? [])].find(isUnclear)
  if (!unclear) return false
  for (let fold = unclear.closest('details'); fold; fold = fold.parentElement!.closest('details'))
    fold.open = true
  unclear.focus()
  unclear.reportValidity()
  return true
}
