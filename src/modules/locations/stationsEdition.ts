/** What tells the editions' stations apart. */
export class StationsEdition {
  /** The phone holds all stations and searches them itself; else the back end is asked wherever the member looks. */
  readonly holdsAll: boolean

  constructor({ holdsAll }: Pick<StationsEdition, 'holdsAll'>) {
    this.holdsAll = holdsAll
  }
}
