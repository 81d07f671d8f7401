type NamesOf<Values, Type> = {
  [Name in keyof Values]: Values[Name] extends Type ? Name : never
}[keyof Values] &
  string

/** What each control of a form is given: `<TextField {...field('email')} label="…" />`. `form` tells several forms apart. */
export const controlsOf = <Values extends object>(
  form: string,
  values: Values,
  change: (changes: Partial<Values>) => void,
) => ({
  /** For a control that holds a text. */
  field: <Name extends NamesOf<Values, string>>(name: Name) => ({
    name: form + name,
    value: values[name] as string,
    onChange: ({ target }: { target: { value: string } }) =>
      change({ [name]: target.value } as unknown as Partial<Values>),
  }),
  /** For a box. */
  tick: (name: NamesOf<Values, boolean>) => ({
    name: form + name,
    isTicked: values[name] as boolean,
    onChange: (isTicked: boolean) => change({ [name]: isTicked } as unknown as Partial<Values>),
  }),
})
