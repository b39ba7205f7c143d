import { api } from '../api/ApiClient.ts';
import type { Timer } from '../records/timer.ts';
import { getTimers } from '../services/timers.ts';
import {
  currentSender,
  isStillSignedIn,
  mergeIntoSession,
  onSessionChangedElsewhere,
  readSession,
} from '../session/session.ts';
import type { AppStore } from './createAppStore.ts';
import { addMissing } from './lists.ts';
import { START_STATE } from './state.ts';

/** Takes over who is signed in and what this browser remembers, then loads the person's timers. */
export function startFromStorage(store: AppStore): void {
  const session = readSession();
  store.batch(() => {
    store.setItem('dark', readStored('theme') === 'dark');
    store.setItem('userData', session);
    store.setItem('isAuthenticated', session !== undefined);
    if (!session) return;
    store.setItem('lastOpenedChatType', readStored('lastOpenedChatType') || undefined);
    store.setItem('lastOpenedChatId', readStored('lastOpenedChatId') || undefined);
  });
  if (session) void loadTimers(store);
}

/** Keeps the state in step with the page's theme, the browser's storage and other tabs. Returns the end of it. */
export function followSession(store: AppStore): () => void {
  function keep(key: PropertyKey): void {
    const state = store.now();
    if (key === 'userData') {
      if (state.userData) mergeIntoSession(state.userData);
    } else if (key === 'dark') {
      document.body.classList.toggle('dark', state.dark);
      writeStored('theme', state.dark ? 'dark' : 'light');
    } else if (key === 'lastOpenedChatType' || key === 'lastOpenedChatId') {
      if (state[key]) writeStored(key, String(state[key]));
    }
  }

  keep('dark');
  api.onAuthLogout(store.logout);
  const stopKeeping = store.listen(keep);
  const stopWatching = onSessionChangedElsewhere(() =>
    store.batch(() => {
      store.reset({ ...START_STATE, isAuthenticated: false });
      if (readSession()) startFromStorage(store);
    }),
  );
  return () => {
    api.onAuthLogout();
    stopKeeping();
    stopWatching();
  };
}

async function loadTimers(store: AppStore): Promise<void> {
  const sender = currentSender();
  const answer = await getTimers();
  if (!isStillSignedIn(sender)) return;
  if (answer.success) {
    store.setItemFn('timers', (newer) => mergeTimers([...answer.timers, ...answer.other_timers], newer));
  } else {
    console.error('[Context] Failed to fetch initial timers:', answer.error ?? answer.message);
  }
}

/** What came into the list while it was being loaded is newer than the answer: its fields hold. */
function mergeTimers(loaded: readonly Timer[], newer: readonly Timer[]): readonly Timer[] {
  const byId = new Map(newer.map((timer) => [timer.id, timer]));
  return addMissing(
    loaded.map((timer) => ({ ...timer, ...byId.get(timer.id) })),
    newer,
  );
}

function readStored(key: string): string | null {
  try {
    return localStorage.getItem(key);
  } catch {
    return null;
  }
}

/** Writes only what differs, since every write wakes the other tabs. */
function writeStored(key: string, value: string): void {
  try {
    if (localStorage.getItem(key) !== value) localStorage.setItem(key, value);
  } catch {
    // Storage is full or refused: the next visit begins without it.
  }
}
