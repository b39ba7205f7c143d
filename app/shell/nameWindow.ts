/** What the browser's tab says before the program's name. */
const shown = { unread: '', page: '' };

export function nameWindow(changed: Partial<typeof shown>): void {
  Object.assign(shown, changed);
  const { unread, page } = shown;
  const title = `${unread && `(${unread}) `}${page && `${page} · `}Tallowmere`;
  // Only a new one: each change of the document ends what undo takes back at once while somebody types.
  if (document.title !== title) document.title = title;
}
