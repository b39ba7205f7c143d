import { useState } from 'react';
import { usePageEvent } from '#core/navigation/pageEvents.ts';

/** What opens over the page, one at a time. */
export type PageDialog = 'newTask' | 'addProject' | 'importProjects' | 'importFromTool' | 'inviteGuest';

/**
 * The open dialog. An address may ask for one, and so may the shortcut for a new task. The first waits until the page
 * knows its project; none closes because that goes.
 */
export function usePageDialog(query: URLSearchParams, isReady: boolean) {
  const [open, setOpen] = useState<PageDialog>();
  const [asked, setAsked] = useState<PageDialog>();
  const [waiting, setWaiting] = useState<PageDialog>();
  const asksNow = askedIn(query);
  if (asksNow !== asked) {
    setAsked(asksNow);
    if (asksNow) setWaiting(asksNow);
  }
  if (waiting && isReady) {
    setWaiting(undefined);
    setOpen(waiting);
  }
  usePageEvent('openNewTaskModal', () => setOpen('newTask'));
  return [open, setOpen] as const;
}

function askedIn(query: URLSearchParams): PageDialog | undefined {
  if (query.get('newTask') === 'true') return 'newTask';
  return query.get('import') === 'open' ? 'importProjects' : undefined;
}
