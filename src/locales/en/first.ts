import auth from './auth.json'
import common from './common.json'

/** What the sign-in page needs. A page's other texts are fetched when it is first shown. */
export default { auth, common }
