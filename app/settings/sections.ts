/*
 * Lists the sections that the settings page offers, each with its name in the address, its title,
 * its icon and a way to load its code. The page reads this list twice: for the buttons, and to
 * find the section that the address asks for. The components are imported inside `load`, so
 * reading the list fetches none of them.
 */
import {
  Bell,
  BookOpenCheck,
  Building2,
  FolderInput,
  GitBranch,
  HardDrive,
  ListChecks,
  type LucideIcon,
  Mail,
  Plug,
  Shield,
} from 'lucide-react';
import { loadOnDemand } from '#core/lib/loadOnDemand.ts';
import type { Load } from '#ui/loading/onDemand.tsx';

/**
 * `tab` has to be unique, as it is the React key of the button and the search for a section stops
 * at the first match.
 */
export interface SettingsSection {
  /** Names it in the address: `?tab=`. The first section is open without. */
  readonly tab: string;
  readonly title: string;
  /**
   * The component itself, not an element: the button draws it with a class of its own.
   */
  readonly icon: LucideIcon;
  /**
   * Left out for sections that everybody may open; there is no `false` to write.
   */
  readonly isForOwners?: true;
  /**
   * Called ahead of time by the button as well as when the section is drawn.
   */
  readonly load: Load;
}

/** The parts of the settings page, in the order of its list. */
export const sections: readonly SettingsSection[] = [
  { tab: 'setup', title: 'Setup', icon: ListChecks, load: () => loadOnDemand(() => import('./SetupSettings.tsx')) },
  {
    tab: 'notifications',
    title: 'Notifications',
    icon: Bell,
    load: () => loadOnDemand(() => import('./NotificationSettings.tsx')),
  },
  {
    tab: 'security',
    title: 'Security',
    icon: Shield,
    load: () => loadOnDemand(() => import('./SecuritySettings.tsx')),
  },
  {
    tab: 'connections',
    title: 'Mail & Calendar',
    icon: Mail,
    load: () => loadOnDemand(() => import('./ConnectionSettings.tsx')),
  },
  {
    tab: 'integrations',
    title: 'Integrations',
    icon: Plug,
    load: () => loadOnDemand(() => import('./IntegrationSettings.tsx')),
  },
  {
    tab: 'company',
    title: 'Company',
    icon: Building2,
    isForOwners: true,
    // The one owners' section that tells others why it is closed to them.
    load: () => loadOnDemand(() => import('./CompanySettings.tsx')),
  },
  {
    tab: 'usage',
    title: 'Usage',
    icon: HardDrive,
    isForOwners: true,
    load: () => loadOnDemand(() => import('./UsageSettings.tsx')),
  },
  {
    tab: 'quickbooks',
    title: 'QuickBooks',
    icon: BookOpenCheck,
    isForOwners: true,
    load: () => loadOnDemand(() => import('./QuickBooksSettings.tsx')),
  },
  {
    tab: 'import-projects',
    title: 'Import Projects',
    icon: FolderInput,
    isForOwners: true,
    load: () => loadOnDemand(() => import('./ImportSettings.tsx')),
  },
  {
    tab: 'git',
    title: 'Git Integration',
    icon: GitBranch,
    load: () => loadOnDemand(() => import('./GitIntegrationSettings.tsx')),
  },
];
