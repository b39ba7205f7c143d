import { type LucideIcon, Plug } from 'lucide-react';
import type { ProjectTab } from './openProject.ts';

interface TabRow {
  readonly key: ProjectTab;
  readonly label: string;
  /** What concerns money, keys and settings is not even built for others. */
  readonly isForOwners?: true;
  /** Where there is room, it stands beside the details. */
  readonly isNarrowOnly?: true;
  readonly Icon?: LucideIcon;
}

const TABS: readonly TabRow[] = [
  { key: 'details', label: 'Project Details' },
  { key: 'message', label: 'Chat', isNarrowOnly: true },
  { key: 'resources', label: 'Resources' },
  { key: 'settings', label: 'Settings', isForOwners: true },
  { key: 'contracts', label: 'Contracts', isForOwners: true },
  { key: 'rates', label: 'Rates', isForOwners: true },
  { key: 'notifications', label: 'Notifications' },
  { key: 'integrations', label: 'Integrations', isForOwners: true, Icon: Plug },
];

/** The tabs of the project editor, in their order, for somebody who runs the company or doesn't. */
export const tabsFor = (isOwner: boolean): readonly TabRow[] => TABS.filter((tab) => isOwner || !tab.isForOwners);
