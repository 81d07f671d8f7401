/** Failures that the user reads in the application's own words. The first kind that matches holds. */
const SERVER_ERROR_KINDS = {
  invalidCredentials: /invalid login credentials|invalid email or password/i,
  deactivated: /user is banned|account has been deactivated/i,
  emailNotConfirmed: /email not confirmed/i,
  network: /failed to fetch|network ?(request|error)|load failed|service unavailable/i,
  session:
    /jwt expired|invalid jwt|token is expired|"exp" claim|session_id claim|requires reauthentication|no authenticated session|invalid or expired session|refresh token/i,
  rateLimit: /rate limit|too many requests|for security purposes, you can only request/i,
  weakPassword: /password should be at least|weak password/i,
  samePassword: /different from the old password/i,
  tookTooLong: /statement timeout/i,
  userExists: /user already registered|already been registered|a user with this email already exists/i,
  // Before `permission`, which would take "file type … not allowed" for a missing right.
  fileType: /mime type .* is not supported|invalid mime type|file type\b.* not allowed/i,
  permission: /permission denied|not allowed|forbidden|only the owner or an admin/i,
  duplicate: /duplicate key|already exists|already used/i,
  fileTooLarge: /payload too large|exceeded the maximum allowed size|entity too large|file size limit/i,
}

export type ServerErrorKind = keyof typeof SERVER_ERROR_KINDS

const KINDS = Object.entries(SERVER_ERROR_KINDS) as [ServerErrorKind, RegExp][]

export const errorKindOf = (text: string) => KINDS.find(([, phrases]) => phrases.test(text))?.[0]
