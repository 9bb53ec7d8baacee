type Answer = Record<string, unknown>

/** Leaves out the drafts of a list in an answer, and those of the list within each of its items. */
export function published(answer: unknown, list: string, ...lists: string[]): Answer {
  const { [list]: items, ...rest } = answer as Answer
  const kept = ((items ?? []) as Answer[]).filter(({ publish }) => publish === true)
  const [next, ...others] = lists
  return { ...rest, [list]: next ? kept.map((item) => published(item, next, ...others)) : kept }
}
