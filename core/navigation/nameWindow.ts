/** What the browser's tab says before the program's name. An open document names it in place of its page. */
const shown = { unread: '', page: '', open: '' };

export function nameWindow(changed: Partial<typeof shown>): void {
  Object.assign(shown, changed);
  const { unread, page, open } = shown;
  const name = open || page;
  const title = `${unread && `(${unread}) `}${name && `${name} · `}Tallowmere`;
  // Only a new one: each change of the document ends what undo takes back at once while somebody types.
  if (document.title !== title) document.title = title;
}
