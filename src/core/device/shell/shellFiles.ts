import { Directory, Filesystem } from '@capacitor/filesystem'

const folder = 'handed-over'

/** What the app has handed over stays until the other app has surely read it: until the next file, or the next start. */
export const forgetHandedOver = () =>
  Filesystem.rmdir({ path: folder, directory: Directory.Cache, recursive: true }).catch(() => undefined)

/** Writes a file where other apps may read it, in place of the one before. Answers its address. */
export async function handOver(file: File) {
  await forgetHandedOver()
  const { uri } = await Filesystem.writeFile({
    path: `${folder}/${safeName(file.name)}`,
    directory: Directory.Cache,
    recursive: true,
    data: await base64(file),
  })
  return uri
}

export async function deleteFiles() {
  for (const directory of [Directory.Data, Directory.Cache]) {
    const { files } = await Filesystem.readdir({ path: '', directory })
    for (const { name: path, type } of files)
      await (type === 'directory'
        ? Filesystem.rmdir({ path, directory, recursive: true })
        : Filesystem.deleteFile({ path, directory }))
  }
}

/** The name comes from outside, so it must not lead to another folder. */
const safeName = (name: string) => name.replace(/[^\p{L}\p{N}. _-]/gu, '_').replace(/^\.+/, '') || 'file'

const base64 = (file: File) =>
  new Promise<string>((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve(String(reader.result).split(',')[1] ?? '')
    reader.onerror = () => reject(reader.error)
    reader.readAsDataURL(file)
  })
