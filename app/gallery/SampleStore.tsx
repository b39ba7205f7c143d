import { useLayoutEffect, useState, type ReactNode } from 'react';
import { createAppStore } from '#core/store/createAppStore.ts';
import type { AppState } from '#core/store/state.ts';
import { StoreProvider } from '#core/store/StoreProvider.tsx';
import { clients, me, people, projects, statuses, tags } from '#testing/samples/agency.ts';

interface SampleStoreProps {
  readonly isDark: boolean;
  /** What the specimens need besides. */
  readonly more?: Partial<AppState>;
  readonly children: ReactNode;
}

/** Gives the components within the sample agency in place of the signed-in person's. */
export function SampleStore({ isDark, more, children }: SampleStoreProps) {
  const [store] = useState(() =>
    createAppStore({ userData: me, company_users: people, clients, projects, tags, statusLists: statuses, ...more }),
  );
  useLayoutEffect(() => store.setItem('dark', isDark), [store, isDark]);
  return <StoreProvider store={store}>{children}</StoreProvider>;
}
