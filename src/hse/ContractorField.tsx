import { useId } from 'react'
import { OfferedTexts } from '@/core/OfferedTexts'
import { useLoaded } from '@/core/useLoaded'
import { registersRepository } from '@/registers/registersRepository'
import { TextField, type TextFieldProps } from '@/ui/TextField'

/** Whose people they were. Any name may be typed; the registered ones are offered, by which a contractor's record counts. */
export function ContractorField(field: TextFieldProps) {
  const list = useId()
  const { value: contractors } = useLoaded(() => registersRepository.listContractors())
  return (
    <>
      <TextField {...field} list={list} />
      <OfferedTexts id={list} texts={(contractors ?? []).map(({ name }) => name)} />
    </>
  )
}
