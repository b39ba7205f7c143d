import { useSyncExternalStore, type ReactNode } from 'react';
import type { AppStore } from './createAppStore.ts';
import { StoreContext } from './useAppContext.ts';

/** Gives a store to the components within. Tests of components wrap them in this. */
export function StoreProvider({ store, children }: { readonly store: AppStore; readonly children?: ReactNode }) {
  return (
    <StoreContext value={store}>
      <RenderMark store={store} />
      {children}
    </StoreContext>
  );
}

/** Stands first, so that it notes which state React is about to draw before anything reads it. */
function RenderMark({ store }: { readonly store: AppStore }) {
  useSyncExternalStore(store.listen, store.now);
  store.markRendered();
  return null;
}
