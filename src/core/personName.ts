/** A person's name, or the address of somebody who was invited and has no name yet. */
export const personName = ({ fullName, email }: { fullName: string; email: string }) => fullName || email
