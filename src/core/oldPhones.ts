// What the app uses and the oldest phones that it runs on lack: iOS 16, and Android with the web view of 2023.
URL.canParse ??= (url, base) => {
  try {
    return !!new URL(url, base)
  } catch {
    return false
  }
}

export {}
