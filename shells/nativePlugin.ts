/** The plugin in a file of Java, Kotlin or Swift: which methods it has, and which only say that they are missing. */
export function nativePlugin(source: string) {
  const [, name] = /(?:@CapacitorPlugin\([^"]*|jsName = )"([\w.]+)"/.exec(source) ?? []
  if (!name) return null
  const [, onIos] = /pluginMethods\b.*= \[([^\]]*)/.exec(source) ?? []
  const found = onIos
    ? onIos.matchAll(/(?:name: "|selector\()(\w+)/g)
    : source.matchAll(/@PluginMethod[^{]*?(?:void|fun) (\w+)\(/g)
  const declared = [...found].map(([, method]) => method!)
  const isMissing = (method: string) =>
    new RegExp(`\\b${method}\\([^)]*\\)\\s*\\{\\s*call\\.unimplemented\\(`).test(source)
  return { name, methods: declared.filter((method) => !isMissing(method)), missing: declared.filter(isMissing) }
}
