/** One connection to the database that the browser keeps for the device. */
export interface DeviceDatabase {
  opened: Promise<IDBDatabase>
  /** The browser has to make it, which takes long: until it is open, it holds nothing. */
  isNew?: Promise<void>
  /** This start has made it, and no entry of the keychain is on the disk yet. */
  hasNoSecrets?: boolean
}

declare global {
  /** The page's first script opens it for the app. */
  var deviceDatabase: DeviceDatabase | undefined
}

/** Without a library: the page's first script has to be small. */
export function openDevice() {
  globalThis.deviceDatabase ??= open()
  return globalThis.deviceDatabase
}

/** Without any answer, in milliseconds. */
const longest = 5000

function open() {
  const forget = () => {
    if (globalThis.deviceDatabase === device) globalThis.deviceDatabase = undefined
  }
  let sayNew = () => {}
  const device: DeviceDatabase = {
    isNew: new Promise((resolve) => {
      sayNew = resolve
    }),
    opened: new Promise((resolve, reject) => {
      const opening = indexedDB.open('vyr_device', 2)
      // Some browsers never answer the first time, and do the second.
      const giveUp = setTimeout(() => reject(new Error('The browser doesn’t open its database')), longest)
      opening.onupgradeneeded = ({ oldVersion }) => {
        // It has answered: an old phone may need long to make one.
        clearTimeout(giveUp)
        if (!oldVersion) {
          device.hasNoSecrets = true
          sayNew()
        }
        for (const store of ['keychain', 'keys', 'preferences'])
          if (!opening.result.objectStoreNames.contains(store)) opening.result.createObjectStore(store)
      }
      opening.onerror = () => reject(opening.error)
      opening.onsuccess = () => {
        const db = opening.result
        device.isNew = undefined
        // Another window brings a newer version.
        db.onversionchange = () => {
          forget()
          db.close()
        }
        db.onclose = forget
        resolve(db)
      }
    }),
  }
  device.opened.catch(forget)
  return device
}

/** Doesn't wait for a new database, as the first start reads much of it. */
export function readDevice<T>(read: (db: IDBDatabase) => Promise<T>, nothing: T) {
  const { opened, isNew } = openDevice()
  const reading = opened.then(read)
  return isNew ? Promise.race([reading, isNew.then(() => nothing)]) : reading
}

export const answerOf = <T>(request: IDBRequest<T>) =>
  new Promise<T>((resolve, reject) => {
    request.onsuccess = () => resolve(request.result)
    request.onerror = () => reject(request.error)
  })
