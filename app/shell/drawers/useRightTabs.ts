import { Activity, Handshake, type LucideIcon, Sun, Timer } from 'lucide-react';
import type { AppState } from '#core/store/state.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { useOfferedFeatures } from '../useOfferedFeatures.ts';

export interface RightTab {
  readonly id: NonNullable<AppState['openDrawer']>;
  readonly title: string;
  readonly icon: LucideIcon;
  readonly isOpen: boolean;
  /** What waits for the person in it. */
  readonly count?: number;
  readonly hasNews?: boolean;
  readonly toggle: () => void;
}

/** The drawers that this company can open at the right, in the order of their tabs. */
export function useRightTabs(): readonly RightTab[] {
  const { state, setItemFn } = useAppContext();
  const { openDrawer } = state;
  const features = useOfferedFeatures();
  const tabs: readonly Omit<RightTab, 'isOpen' | 'toggle'>[] = [
    { id: 'today', title: 'Today', icon: Sun },
    { id: 'commitments', title: 'Commits', icon: Handshake, count: state.commitmentsDueTodayCount },
    { id: 'timer', title: 'Timer', icon: Timer },
    { id: 'notification', title: 'Activity', icon: Activity, hasNews: state.unreadNotificationExist },
  ];
  return tabs
    .filter(({ id }) => id !== 'commitments' || features.includes(id))
    .map((tab) => ({
      ...tab,
      isOpen: openDrawer === tab.id,
      toggle: () => setItemFn('openDrawer', (open) => (open === tab.id ? undefined : tab.id)),
    }));
}
