const { androidBridge, webkit } = globalThis as {
  androidBridge?: unknown
  webkit?: { messageHandlers?: { bridge?: unknown } }
}

/** The stores' shells bring a bridge to the phone; only there its plugins load. */
export const inShell = !!(androidBridge || webkit?.messageHandlers?.bridge)
