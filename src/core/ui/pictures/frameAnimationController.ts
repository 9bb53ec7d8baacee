import type { AnimationItem } from 'lottie-web'

/** Plays stretches of an `<Animation>`, which it gets by `onLoaded={(film) => controller.drive(film)}`. */
export class FrameAnimationController {
  #film?: AnimationItem
  #frame = 0
  #next = 0

  drive(film: AnimationItem) {
    this.#film = film
    film.addEventListener('destroy', () => this.stop())
    this.jumpToFrame(0)
  }

  jumpToFrame(frame: number) {
    this.stop()
    this.#show(frame)
  }

  /** Ends with the movement; one that is stopped before never does. */
  animateToFrame(frame: number) {
    const from = this.#frame
    return new Promise<void>((resolve) => {
      this.#run(this.periodFor(from, frame), (part) => {
        this.#show(from + (frame - from) * Math.min(part, 1))
        if (part < 1) return true
        resolve()
        return false
      })
    })
  }

  repeatFrames(min: number, max: number) {
    this.#run(this.periodFor(min, max), (part) => {
      this.#show(min + (max - min) * (part % 1))
      return true
    })
  }

  stop() {
    cancelAnimationFrame(this.#next)
  }

  /** In whole milliseconds; a second while nothing is known of the film. */
  periodFor(from: number, to: number) {
    return this.#film?.totalFrames ? Math.trunc((Math.abs(to - from) * 1000) / this.#film.frameRate) : 1000
  }

  #show(frame: number) {
    this.#frame = frame
    this.#film?.goToAndStop(frame, true)
  }

  #run(period: number, step: (part: number) => boolean) {
    this.stop()
    const still = matchMedia('(prefers-reduced-motion: reduce)').matches
    const start = performance.now()
    const tick = (now: number) => {
      if (step(period > 0 && !still ? Math.max(0, now - start) / period : 1)) this.#next = requestAnimationFrame(tick)
    }
    this.#next = requestAnimationFrame(tick)
  }
}
