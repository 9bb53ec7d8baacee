const slice = 8

const nextTask = () =>
  new Promise<void>((resolve) => {
    const { port1, port2 } = new MessageChannel()
    port1.onmessage = () => {
      port1.close()
      resolve()
    }
    port2.postMessage(null)
  })

/** For long work on the page's own thread: says when it is time to let the page answer, and waits until it has. */
export class Pause {
  #until = performance.now() + slice

  get due() {
    return performance.now() > this.#until
  }

  async take() {
    await nextTask()
    this.#until = performance.now() + slice
  }
}
