import { useEffect, useRef, useState } from 'react';
import { loadOnDemand } from '#core/lib/loadOnDemand.ts';
import { whenIdle } from '#core/lib/whenIdle.ts';
import type { Changelog, ChangelogEntry } from '#core/records/changelog.ts';
import { markChangelogSeen } from '#core/services/changelog.ts';
import { currentSender, isStillSignedIn, type Sender } from '#core/session/session.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { DialogOnDemand, preload } from '#ui/loading/onDemand.tsx';
import { dialogs } from '../dialogs.ts';
import { isEditable } from './keyboard/isEditable.ts';
import { useActivityHeartbeat } from './useActivityHeartbeat.ts';

/** Pages that do not open "What's New": they show it themselves, or have one task to finish. */
const WITHOUT_NEWS = ['/whats-new', '/welcome', '/cli-login'];

/** Runs for a signed-in person: loads their workspace, reports their presence, and opens "What's New" when there is some. */
export function StartUp() {
  const { state, setItem, batch } = useAppContext();
  const { userData } = state;
  const startedFor = useRef<Sender>(undefined);
  const [news, setNews] = useState<readonly ChangelogEntry[]>([]);
  const [isNewsOpen, setIsNewsOpen] = useState(false);
  useActivityHeartbeat(userData !== undefined);

  // Once after each page load and sign-in, however often the session's record changes.
  useEffect(() => {
    if (!userData || (startedFor.current && isStillSignedIn(startedFor.current))) return;
    const sender = currentSender();
    startedFor.current = sender;
    async function showNews({ entries, has_unseen }: Changelog): Promise<void> {
      if (!dialogs.whatsNew || !has_unseen || entries.length === 0 || WITHOUT_NEWS.includes(location.pathname)) return;
      await preload(dialogs.whatsNew);
      if (isEditable(document.activeElement)) return; // a dialog must not interrupt typing; the next page load shows it
      setNews(entries);
      setIsNewsOpen(true);
    }
    void whenIdle() // the page comes first
      .then(() => loadOnDemand(() => import('./loadWorkspace.ts')))
      .then(({ loadWorkspace }) => {
        if (isStillSignedIn(sender)) void loadWorkspace({ setItem, batch }, showNews);
      });
  }, [userData, setItem, batch]);

  return (
    <DialogOnDemand
      load={dialogs.whatsNew}
      props={{
        isOpen: isNewsOpen,
        entries: news,
        onClose: () => setIsNewsOpen(false),
        onDismiss: (version) => void markSeen(version),
      }}
    />
  );
}

async function markSeen(version: string): Promise<void> {
  const answer = await markChangelogSeen(version);
  if (!answer.success) console.error('Failed to mark changelog as seen:', answer.error ?? answer.message);
}
