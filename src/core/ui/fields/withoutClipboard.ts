import type { SyntheticEvent } from 'react'

const refuse = (event: SyntheticEvent) => event.preventDefault()

/** For a `TextField` that must be typed by hand: nothing in it can be selected, copied or pasted. */
export const withoutClipboard = {
  onCopy: refuse,
  onCut: refuse,
  onPaste: refuse,
  onDrop: refuse,
  onContextMenu: refuse,
  onSelect({ currentTarget: input }: SyntheticEvent<HTMLInputElement>) {
    const { selectionStart, selectionEnd } = input
    if (selectionStart !== selectionEnd) input.setSelectionRange(selectionEnd, selectionEnd)
  },
}
