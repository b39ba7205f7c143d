import { useState } from 'react';
import { usePageEvent } from '#core/navigation/pageEvents.ts';

/** What opens over the page, one at a time. */
export type PageDialog = 'newTask' | 'addProject' | 'importProjects' | 'importFromTool' | 'inviteGuest';

/** The open dialog. An address may ask for one, and so may the shortcut for a new task. */
export function usePageDialog(query: URLSearchParams) {
  const [open, setOpen] = useState<PageDialog>();
  const [asked, setAsked] = useState<PageDialog>();
  const asksNow = askedIn(query);
  if (asksNow !== asked) {
    setAsked(asksNow);
    if (asksNow) setOpen(asksNow);
  }
  usePageEvent('openNewTaskModal', () => setOpen('newTask'));
  return [open, setOpen] as const;
}

function askedIn(query: URLSearchParams): PageDialog | undefined {
  if (query.get('newTask') === 'true') return 'newTask';
  return query.get('import') === 'open' ? 'importProjects' : undefined;
}
