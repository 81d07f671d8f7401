/** What a source can be kept as. */
export const SOURCE_FILE_TYPES = '.pdf,.doc,.docx,.xls,.xlsx,image/*'

const ID_BEFORE_NAME = /^[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}-/

/** What a stored file was called, without the id that tells it from others of the same name. */
export const sourceFileName = (path: string) => path.split('/').at(-1)!.replace(ID_BEFORE_NAME, '')
