export type * from './repository/records'
