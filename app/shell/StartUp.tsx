import { useContext, useEffect, useEffectEvent, useRef, useState } from 'react';
import { readStored, writeStored } from '#core/lib/storage.ts';
import type { Changelog, ChangelogEntry } from '#core/records/changelog.ts';
import { markChangelogSeen } from '#core/services/changelog.ts';
import { roleOf } from '#core/session/role.ts';
import { currentSender, isStillSignedIn, type Sender } from '#core/session/session.ts';
import { StoreContext, useAppContext } from '#core/store/useAppContext.ts';
import { DialogOnDemand } from '#ui/dialogs/DialogOnDemand.tsx';
import { useReconnect } from '#ui/hooks/useReconnect.ts';
import { useRefetchOnReturn } from '#ui/hooks/useRefetchOnReturn.ts';
import { isEditable } from '#ui/keyboard/isEditable.ts';
import { preload } from '#ui/loading/onDemand.tsx';
import { dialogs } from '../dialogs.ts';
import { routeAt } from '../routeAt.ts';
import { loadWorkspace, type WorkspaceSection } from './loadWorkspace.ts';
import { saveOwnZone } from './saveOwnZone.ts';
import { useActivityHeartbeat } from './useActivityHeartbeat.ts';
import { useNewestSettings } from './useNewestSettings.ts';
import { whenPageIsFree } from './whenPageIsFree.ts';
import { whenWorkspaceWanted } from './workspaceStart.ts';

/** Pages that do not open "What's New": they show it themselves, or have one task to finish. */
const WITHOUT_NEWS = ['whats-new', 'releases', 'welcome', 'cli-login', 'claim'];

/** Holds the id of the newest entry that the person has closed in any window; the server may hear of it later. */
const CLOSED_NEWS = 'closedNews';

const mayShowNews = () =>
  !WITHOUT_NEWS.includes(location.pathname.split('/')[1]!) && !routeAt(location.pathname).isBare;

/** What owners are told more of than others. */
const OF_ROLE: readonly WorkspaceSection[] = ['clients', 'projects', 'users', 'company_settings'];

/** Runs for a signed-in person: loads their workspace, reports their presence, and opens "What's New" when there is some. */
export default function StartUp() {
  const { userData } = useAppContext().state;
  const store = useContext(StoreContext)!;
  const startedFor = useRef<Sender>(undefined);
  /** What the server did not give when it was asked. */
  const missing = useRef<readonly WorkspaceSection[]>([]);
  /** Their role when the workspace was loaded last. */
  const loadedAs = useRef<ReturnType<typeof roleOf>>(undefined);
  const [news, setNews] = useState<readonly ChangelogEntry[]>([]);
  const [isNewsOpen, setIsNewsOpen] = useState(false);
  useActivityHeartbeat(userData !== undefined);
  useNewestSettings(store);

  async function showNews({ entries, has_unseen }: Changelog): Promise<void> {
    if (!has_unseen || entries.length === 0) return;
    if (!store.now().userData?.onboarded_at) return; // they are greeted first, and know nothing of what was before
    if (!mayShowNews()) return;
    const sender = currentSender();
    await preload(dialogs.whatsNew);
    await whenPageIsFree(store);
    if (!mayShowNews() || !isStillSignedIn(sender)) return;
    if (readStored(CLOSED_NEWS) === String(entries[0]!.id)) return;
    if (isEditable(document.activeElement)) return; // a dialog must not interrupt typing; the next page load shows it
    setNews(entries);
    setIsNewsOpen(true);
  }

  useEffect(() => {
    const onStorage = ({ key, newValue }: StorageEvent) => {
      if (key === CLOSED_NEWS && newValue) setIsNewsOpen(false);
    };
    window.addEventListener('storage', onStorage);
    return () => window.removeEventListener('storage', onStorage);
  }, []);

  async function load(sender: Sender, sections?: readonly WorkspaceSection[]): Promise<void> {
    missing.current = [];
    const failed = await loadWorkspace(store, showNews, sections);
    if (!isStillSignedIn(sender)) return;
    missing.current = failed;
    loadedAs.current = roleOf(store.now().userData);
    store.setItem('isWorkspaceLoading', false);
    void saveOwnZone(store);
  }
  const begin = useEffectEvent(load);

  // Once after each page load and sign-in, however often the session's record changes.
  useEffect(() => {
    if (!userData || (startedFor.current && isStillSignedIn(startedFor.current))) return;
    const sender = currentSender();
    startedFor.current = sender;
    void whenWorkspaceWanted().then(() => (isStillSignedIn(sender) ? begin(sender) : undefined));
  }, [userData]);

  // An owner who became a member, or the other way round.
  const role = roleOf(userData);
  useEffect(() => {
    if (!role || !loadedAs.current || loadedAs.current === role) return;
    loadedAs.current = role;
    void begin(currentSender(), [...new Set([...missing.current, ...OF_ROLE])]);
  }, [role]);

  const loadMissing = () => {
    if (missing.current.length > 0) void load(currentSender(), missing.current);
  };
  useReconnect(loadMissing);
  useRefetchOnReturn(loadMissing); // the server may have refused while the connection stood

  return (
    <DialogOnDemand
      load={dialogs.whatsNew}
      props={{
        isOpen: isNewsOpen,
        entries: news,
        onClose: () => setIsNewsOpen(false),
        onDismiss(version) {
          writeStored(CLOSED_NEWS, String(news[0]!.id));
          void markSeen(version);
        },
      }}
    />
  );
}

async function markSeen(version: string): Promise<void> {
  const answer = await markChangelogSeen(version);
  if (!answer.success) console.error('Failed to mark changelog as seen:', answer.error ?? answer.message);
}
