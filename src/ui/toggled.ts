/** A list of choices with this one added, or taken away where it was chosen. */
export const toggled = <Key extends string>(keys: readonly Key[], key: Key) =>
  keys.includes(key) ? keys.filter((other) => other !== key) : [...keys, key]
