import { createContext } from 'react'
import type { Field } from './field'

/** A field whatever its value. */
export type AnyField = Pick<Field<unknown>, 'subscribe' | 'version' | 'problem' | 'check'>

/** A form of a screen's model: the fields that stand in its `FormView` at the moment, and what sends them. */
export class Form {
  /** Each field reports itself, so that none is forgotten. */
  readonly #fields = new Set<AnyField>()
  readonly #send: () => unknown
  readonly #listeners = new Set<() => void>()
  #version = 0
  /** How often something was wrong when the form was to be sent. */
  #refusals = 0
  #sent = { version: -1, time: 0 }

  constructor(send: () => unknown) {
    this.#send = send
  }

  /** Sends the form if nothing is wrong with it, else shows what is. */
  readonly submit = async () => {
    const checks = await Promise.all([...this.#fields].map((field) => field.check()))
    if (checks.every(Boolean)) {
      // Enter pressed twice sends once, as a double tap does.
      if (this.#sent.version === this.#version && performance.now() - this.#sent.time < 500) return
      this.#sent = { version: this.#version, time: performance.now() }
      await this.#send()
    } else {
      this.#refusals++
      this.#changed()
    }
  }

  add(field: AnyField) {
    this.#fields.add(field)
    const end = field.subscribe(this.#changed)
    this.#changed()
    return () => {
      end()
      this.#fields.delete(field)
      this.#changed()
    }
  }

  readonly valid = () => this.#fields.size > 0 && [...this.#fields].every((field) => field.problem === null)
  readonly refusals = () => this.#refusals

  readonly subscribe = (listener: () => void) => {
    this.#listeners.add(listener)
    return () => void this.#listeners.delete(listener)
  }
  readonly version = () => this.#version

  readonly #changed = () => {
    this.#version++
    for (const listener of this.#listeners) listener()
  }
}

export const FormContext = createContext<Form | null>(null)
