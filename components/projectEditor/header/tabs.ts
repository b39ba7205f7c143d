/*
 * Holds the tabs of a project as plain data; the flags only describe who or which width an entry
 * is meant for, and nothing here filters by them.
 */
import { type LucideIcon, Plug } from 'lucide-react';
import type { ProjectTab } from '../openProject.ts';

interface TabLabel {
  readonly key: ProjectTab;
  readonly label: string;
  /**
   * Can only be true or absent, so a missing flag means the tab is for everybody.
   */
  readonly isForOwners?: true;
  /** Where there is room, it stands beside the details. */
  readonly isNarrowOnly?: true;
  readonly Icon?: LucideIcon;
}

export const TAB_LABELS: readonly TabLabel[] = [
  { key: 'details', label: 'Project Details' },
  { key: 'message', label: 'Chat', isNarrowOnly: true },
  { key: 'resources', label: 'Resources' },
  { key: 'settings', label: 'Settings', isForOwners: true },
  { key: 'contracts', label: 'Contracts', isForOwners: true },
  { key: 'rates', label: 'Rates', isForOwners: true },
  { key: 'notifications', label: 'Notifications' },
  { key: 'integrations', label: 'Integrations', isForOwners: true, Icon: Plug },
];
