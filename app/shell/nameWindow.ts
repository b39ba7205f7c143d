/** What the browser's tab says before the program's name. */
const shown = { unread: '', page: '' };

export function nameWindow(changed: Partial<typeof shown>): void {
  Object.assign(shown, changed);
  const { unread, page } = shown;
  document.title = `${unread && `(${unread}) `}${page && `${page} · `}Tallowmere`;
}
