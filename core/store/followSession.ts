import { api } from '../api/ApiClient.ts';
import { sameId } from '../lib/sameId.ts';
import { readStored, writeStored } from '../lib/storage.ts';
import { whenIdle } from '../lib/whenIdle.ts';
import type { UserData } from '../records/person.ts';
import { hasChangedCompany } from '../session/hasChangedCompany.ts';
import { endPage } from '../session/pageEnd.ts';
import { clearPersonalState } from '../session/personalState.ts';
import {
  hasExpired,
  mergeIntoSession,
  onProgressElsewhere,
  onSessionChangedElsewhere,
  readSession,
} from '../session/session.ts';
import { withMembership } from '../session/withMembership.ts';
import type { AppStore } from './createAppStore.ts';
import { loadTimers } from './loadTimers.ts';
import type { AppState } from './state.ts';

/** Who is signed in, and what this browser remembers for them. */
export function storedState(): Partial<AppState> {
  const userData = readSession();
  return {
    dark: readStored('theme') === 'dark',
    userData,
    isAuthenticated: userData !== undefined,
    isWorkspaceLoading: userData !== undefined,
    lastOpenedChatType: (userData && readStored('lastOpenedChatType')) || undefined,
    lastOpenedChatId: (userData && readStored('lastOpenedChatId')) || undefined,
  };
}

/**
 * Loads the person's timers, and keeps the state in step with the page's theme, the browser's storage and other tabs.
 * Returns the end of it.
 */
export function followSession(store: AppStore): () => void {
  let known = store.now().userData;

  function keep(key: PropertyKey): void {
    const state = store.now();
    if (key === 'userData') {
      const former = known;
      known = state.userData;
      if (!known || known === former) return; // taken over from the tab that has stored it
      keepSession(known, former);
      if (!sameId(known.user_id, former?.user_id)) void loadTimers(store); // signed in, here or in another tab
    } else if (key === 'company_users') {
      store.setItemFn('userData', (session) => session && withMembership(session, state.company_users));
    } else if (key === 'dark') {
      document.body.classList.toggle('dark', state.dark);
      writeStored('theme', state.dark ? 'dark' : 'light');
    } else if (key === 'lastOpenedChatType' || key === 'lastOpenedChatId') {
      if (state[key]) writeStored(key, String(state[key]));
    }
  }

  /** A page that the browser kept as it was, for a step back, has missed what the others did meanwhile. */
  function reloadOutdated({ persisted }: PageTransitionEvent): void {
    if (persisted && readSession()?.user_id !== store.now().userData?.user_id) startAfresh();
  }

  keep('dark');
  if (known) void whenIdle().then(() => store.now().userData && loadTimers(store)); // the page comes first
  api.onAuthLogout(store.expireSession);
  const stopKeeping = store.listen(keep);
  const stopWatching = onSessionChangedElsewhere(() => {
    const session = readSession();
    const here = store.now().userData;
    if (!session) store.forgetPerson(hasExpired() ? 'expired' : 'signed out');
    else if (store.hasServedOthers(session.user_id)) startAfresh();
    else if (!here) store.reset({ ...store.now(), ...storedState() });
    // Out and in again before this tab heard of it. In another company, the header asks what to do.
    else if (session.companyUser?.company_id === here.companyUser?.company_id) store.setItem('userData', session);
  });
  // Nobody is greeted twice, or led to a set-up that they have just finished.
  const stopFollowing = onProgressElsewhere((progress) => {
    const session = store.now().userData;
    // A tab may still show the former company, which has a set-up of its own.
    if (!session || session.companyUser?.company_id !== readSession()?.companyUser?.company_id) return;
    known = { ...session, ...progress };
    store.setItem('userData', known);
  });
  const followTheme = ({ key, newValue }: StorageEvent) =>
    void (key === 'theme' && store.setItem('dark', newValue === 'dark'));
  window.addEventListener('storage', followTheme);
  window.addEventListener('pageshow', reloadOutdated);
  return () => {
    api.onAuthLogout();
    stopKeeping();
    stopWatching();
    stopFollowing();
    window.removeEventListener('storage', followTheme);
    window.removeEventListener('pageshow', reloadOutdated);
  };
}

/** Loads the page anew for another person. Until it is there, nothing of the former one is shown, or asks to be saved first. */
function startAfresh(): void {
  document.body.hidden = true;
  endPage(() => {
    clearPersonalState();
    location.reload();
  });
}

const OF_COMPANY: readonly (keyof UserData)[] = ['role', 'companyUser', 'setup_completed_at', 'setup_pending_count'];

/** Stores only the fields that changed or went here: another tab may have changed the others, or gone to another company. */
function keepSession(session: UserData, former: UserData | undefined): void {
  const isOutdated = hasChangedCompany(session.user_id, session.companyUser?.company_id);
  const fields = Object.keys({ ...former, ...session }) as (keyof UserData)[];
  const changed = fields
    .filter((field) => field === 'user_id' || !Object.is(session[field], former?.[field]))
    .filter((field) => !isOutdated || !OF_COMPANY.includes(field));
  try {
    mergeIntoSession(Object.fromEntries(changed.map((field) => [field, session[field]])));
  } catch (error) {
    console.warn('[Store] The session could not be stored:', error);
  }
}
