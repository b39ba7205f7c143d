/** What the browser's tab says before the program's name. */
const shown = { unread: '', page: '' };

export function nameWindow(changed: Partial<typeof shown>): void {
  Object.assign(shown, changed);
  const { unread, page } = shown;
  const title = `${unread && `(${unread}) `}${page && `${page} · `}Tallowmere`;
  if (title !== document.title) document.title = title; // the same one again would part what is just typed for undo
}
