/** For what gets the focus from another button or field: an Enter that is still held from there presses nothing here. */
export function dropHeldEnter(event: Pick<KeyboardEvent, 'repeat' | 'key' | 'preventDefault'>): void {
  if (event.repeat && event.key === 'Enter') event.preventDefault();
}
