import auth from './auth.json'
import common from './common.json'
import people from './people.json'
import shell from './shell.json'

export default { auth, common, people, shell }
