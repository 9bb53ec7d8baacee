import type { guardImage as guard } from './checkImage'

/** The check of images from outside comes with the first of them: at the start all are stored ones. */
export const guardImage: typeof guard = async (...image) => (await import('./checkImage')).guardImage(...image)
