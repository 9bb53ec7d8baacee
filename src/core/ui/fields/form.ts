import { createContext } from 'react'
import { Changing } from '../../changing'
import type { Field } from './field'

/** A field whatever its value. */
export type AnyField = Pick<Field<unknown>, 'subscribe' | 'version' | 'problem' | 'check'>

/** A form of a screen's model: the fields that stand in its `FormView` at the moment, and what sends them. */
export class Form extends Changing {
  /** Each field reports itself, so that none is forgotten. */
  readonly #fields = new Set<AnyField>()
  readonly #send: () => unknown
  /** How often something was wrong when the form was to be sent. */
  #refusals = 0
  #sent = { version: -1, time: 0 }
  #waiting = false

  constructor(send: () => unknown) {
    super()
    this.#send = send
  }

  /** Sends the form if nothing is wrong with it, else shows what is. */
  readonly submit = async () => {
    const fields = [...this.#fields]
    // Its page is still on its way.
    if (!fields.length) return
    // With poor reception the back end's patterns take a while.
    const slow = setTimeout(() => this.#wait(true), 100)
    const checks = await Promise.all(fields.map((field) => field.check()))
    clearTimeout(slow)
    this.#wait(false)
    // The member has left the page meanwhile: he no longer wants it sent.
    if (fields.some((field) => !this.#fields.has(field))) return
    if (checks.every(Boolean)) {
      // Enter pressed twice sends once, as a double tap does.
      if (this.#sent.version === this.version() && performance.now() - this.#sent.time < 500) return
      this.#sent = { version: this.version(), time: performance.now() }
      await this.#send()
    } else this.refused()
  }

  /** Something is wrong, and its field says so: there the member goes on. */
  refused() {
    this.#refusals++
    this.changed()
  }

  add(field: AnyField) {
    this.#fields.add(field)
    const end = field.subscribe(() => this.changed())
    this.changed()
    return () => {
      end()
      this.#fields.delete(field)
      this.changed()
    }
  }

  readonly valid = () => this.#fields.size > 0 && [...this.#fields].every((field) => field.problem === null)
  /** It is to be sent, as soon as all that it is checked by is here. */
  readonly waiting = () => this.#waiting
  readonly refusals = () => this.#refusals

  #wait(waiting: boolean) {
    if (waiting === this.#waiting) return
    this.#waiting = waiting
    this.changed()
  }
}

export const FormContext = createContext<Form | null>(null)
