export { keepOnDevice, readFromDevice } from '@/core/deviceStorage'
