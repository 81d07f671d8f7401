/**
 * Holds the version of the app as a plain string.
 */
export const APP_VERSION = '2.4.1'
