/** Somebody who was just invited may have no name yet. */
export const personName = ({ fullName, email }: { fullName: string; email: string }) => fullName || email
