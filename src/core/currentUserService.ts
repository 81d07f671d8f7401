/*
 * Reads the signed-in account's user row and turns it into the profile that the app uses, and
 * stores a new avatar. Both go through the one backend object, whose failure text is shared. A
 * read takes the account from the session, looks up the row by it and maps the row; an avatar goes
 * to storePublicPicture, which is handed show to record the picture's address in the database.
 */
import { backendService } from './backendService'
import { fail, ok, type ServiceResult } from './serviceResult'
import { storePublicPicture } from './storePublicPicture'

export interface UserProfile {
  id: string
  organizationId: string
  organizationName: string
  email: string
  fullName: string
  status: string
  isOwner: boolean
  /** One of `ROLE_KEYS`, or '' without a role. */
  roleKey: string
  roleName: string
  avatarUrl: string | null
}

/** A joined row comes alone or as a list. */
type Joined<T> = T | T[] | null

interface UserRow {
  id: string
  organization_id: string
  email: string
  full_name: string
  status: string
  is_owner: boolean
  avatar_url: string | null
  roles: Joined<{ role_key: string; name: string }>
  organizations: Joined<{ name: string }>
}

/**
 * Has to name what UserRow declares: the compiler does not compare this string with that type.
 */
const COLUMNS = `id, organization_id, email, full_name, status, is_owner, avatar_url,
  roles (role_key, name), organizations (name)`

/**
 * An empty list gives undefined and a missing join null; toUserProfile turns both into ''.
 */
const first = <T>(joined: Joined<T>) => (Array.isArray(joined) ? joined[0] : joined)

function toUserProfile(row: UserRow | null): UserProfile | null {
  if (!row) return null
  const role = first(row.roles)
  return {
    id: row.id,
    organizationId: row.organization_id,
    organizationName: first(row.organizations)?.name ?? '',
    email: row.email,
    fullName: row.full_name,
    status: row.status,
    isOwner: row.is_owner,
    roleKey: role?.role_key ?? '',
    roleName: role?.name ?? '',
    avatarUrl: row.avatar_url ?? null,
  }
}

/** The answer that a contractor's account gets, and one that belongs to nobody. */
export const NO_PROFILE = 'User profile not found.'

const backend = backendService({ unavailable: 'User service unavailable.' })

class CurrentUserService {
  getCurrentUser(): Promise<ServiceResult<UserProfile>> {
    return backend.attempt(async (client) => {
      const { data } = await client.auth.getSession()
      if (!data.session) return fail('No authenticated session.')
      const account = data.session.user.id
      // The row is found by auth_user_id, not by its own id. No row is null rather than an error,
      // and becomes NO_PROFILE below.
      const user = await backend.ask(
        () => client.from('users').select(COLUMNS).eq('auth_user_id', account).maybeSingle(),
        { gives: toUserProfile },
      )
      if (!user.success) return user
      return user.data ? ok(user.data) : fail(NO_PROFILE)
    })
  }

  /**
   * userId only shapes the storage name; the database function gets the address alone.
   */
  uploadAvatar(userId: string, file: File) {
    return storePublicPicture(backend, {
      file,
      bucket: 'user-avatars',
      name: `users/${userId}/avatar`,
      show: (address) =>
        backend.call(
          'set_norva_site_safety_user_avatar',
          { p_avatar_url: address },
          { refused: 'Unable to set your avatar.' },
        ),
    })
  }
}

export const currentUserService = new CurrentUserService()
