import { useId } from 'react'
import { useLoaded } from '@/core/useLoaded'
import { useShownTexts } from '@/core/useShownTexts'
import { registersRepository } from '@/registers/registersRepository'
import { TextField, type TextFieldProps } from '@/ui/TextField'

/** Whose people they were. Any name may be typed; the registered ones are offered, by which a contractor's record counts. */
export function ContractorField(field: TextFieldProps) {
  const list = useId()
  const { value: contractors } = useLoaded(() => registersRepository.listContractors())
  const names = (contractors ?? []).map(({ name }) => name)
  const shown = useShownTexts(names)
  return (
    <>
      <TextField {...field} list={list} />
      <datalist id={list}>
        {names.map((name, place) => (
          <option key={name} value={name}>
            {shown[place]}
          </option>
        ))}
      </datalist>
    </>
  )
}
