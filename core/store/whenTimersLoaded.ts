import { sameId } from '../lib/sameId.ts';
import type { AppStore } from './createAppStore.ts';
import { loadTimers } from './loadTimers.ts';

/**
 * Resolves when the person's timers are there, however long the server is away or their session has to be renewed. False:
 * nobody was here, or somebody else is by then.
 */
export async function whenTimersLoaded(store: AppStore): Promise<boolean> {
  const { userData: person, isTimersInitialLoading } = store.now();
  if (!person || !isTimersInitialLoading) return person !== undefined;
  const loaded = new Promise<boolean>((resolve) => {
    const stop = store.listen(() => {
      const { userData, isTimersInitialLoading: isLoading } = store.now();
      if (!userData || isLoading) return;
      stop();
      resolve(sameId(userData.user_id, person.user_id));
    });
  });
  void loadTimers(store);
  return loaded;
}
