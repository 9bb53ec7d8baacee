import { logger } from '../device/logger'
import { inTurn } from '../inTurn'
import type { VyrBarcodeDisplayType } from '../reference/parameters'
import { barcodeReader } from './barcodeReader'
import { scannerException } from './scannerErrors'

export interface Scan {
  types: readonly VyrBarcodeDisplayType[]
  /** Gets the texts of the codes in view. Answers whether it has what it wants; otherwise scanning goes on. */
  take: (texts: readonly string[]) => Promise<boolean>
}

/** Only codes in this middle part of the picture count, in logical pixels. */
const scanWindow = { width: 220, height: 230 }

const log = logger('VyrBarcodeScannerController')
const wait = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds))
// A phone has one camera for all: closed late, it would go dark under whoever has just opened it.
const next = inTurn()

/** Reads codes from the back camera, whose picture it shows in the video. */
export class VyrBarcodeScannerController {
  readonly #video: HTMLVideoElement
  readonly #scan: Scan
  readonly #canvas = document.createElement('canvas')
  #camera: MediaStream | null = null
  #wanted = false
  #taking = false

  constructor(video: HTMLVideoElement, scan: Scan) {
    this.#video = video
    this.#scan = scan
  }

  /** Done when the picture is there, and what reads it. */
  async start() {
    this.#wanted = true
    const camera = await next(() => this.#open())
    if (!camera) return
    try {
      this.#read(camera, await barcodeReader())
    } catch (error) {
      if (camera !== this.#camera) return
      this.stop()
      throw error
    }
  }

  /** Nothing where it is open already, or wanted no more. */
  async #open() {
    if (!this.#wanted || this.#camera) return undefined
    try {
      const devices = navigator.mediaDevices
      if (!devices) throw new DOMException('No camera', 'NotSupportedError')
      const size = { width: { ideal: 1280 }, height: { ideal: 720 } }
      this.#camera = await devices.getUserMedia({ video: { facingMode: 'environment', ...size } })
      this.#video.srcObject = this.#camera
      await this.#video.play()
      return this.#camera
    } catch (error) {
      this.#close()
      if (!this.#wanted) return undefined
      log.severe('Error starting scanner', error, { report: false })
      throw scannerException(error)
    }
  }

  stop() {
    this.#wanted = false
    return next(async () => this.#close())
  }

  #close() {
    for (const track of this.#camera?.getTracks() ?? []) track.stop()
    this.#camera = null
    this.#video.srcObject = null
  }

  async #read(camera: MediaStream, readBarcodes: Awaited<ReturnType<typeof barcodeReader>>) {
    while (camera === this.#camera) {
      const picture = this.#taking ? null : this.#picture()
      // One that can't be read is followed by the next.
      const texts = picture ? await readBarcodes(picture, this.#scan.types).catch(() => []) : []
      if (texts.length && camera === this.#camera && !this.#taking && (await this.#take(texts))) return
      await wait(150)
    }
  }

  /** One at a time; the member sees the picture that was read. */
  async #take(texts: readonly string[]) {
    this.#taking = true
    this.#video.pause()
    const done = await this.#scan.take(texts)
    if (done) return true
    // Time to turn the camera to another code.
    await wait(2000)
    this.#taking = false
    if (this.#camera) await this.#video.play()
    return false
  }

  #picture() {
    const { videoWidth, videoHeight, clientWidth, clientHeight } = this.#video
    if (!videoWidth || !clientWidth) return null
    // The picture covers the view: what is too much of it lies outside.
    const scale = Math.max(clientWidth / videoWidth, clientHeight / videoHeight)
    const [width, height] = [scanWindow.width / scale, scanWindow.height / scale]
    Object.assign(this.#canvas, { width, height })
    const context = this.#canvas.getContext('2d', { willReadFrequently: true })!
    context.drawImage(this.#video, (width - videoWidth) / 2, (height - videoHeight) / 2)
    return context.getImageData(0, 0, this.#canvas.width, this.#canvas.height)
  }
}
