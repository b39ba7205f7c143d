import { loadOnDemand } from '#core/lib/loadOnDemand.ts';
import type { AppState } from '#core/store/state.ts';
import type { Parts } from '#ui/loading/onDemand.tsx';

/** "chats" opens at the left, one of the others at the right. */
export type DrawerId = 'chats' | NonNullable<AppState['openDrawer']>;

/** The side panels around every page. */
export const drawers: Parts<Record<DrawerId, object>> = {
  chats: () => loadOnDemand(() => import('./shell/chats/drawer/ChatsDrawer.tsx')),
  timer: () => loadOnDemand(() => import('#components/timers/drawer/TimersDrawer.tsx')),
  today: () => loadOnDemand(() => import('#components/planning/today/TodayDrawer.tsx')),
  commitments: () => loadOnDemand(() => import('#components/commitments/drawer/CommitmentsDrawer.tsx')),
  notification: () => loadOnDemand(() => import('./shell/activity/ActivityDrawer.tsx')),
};
