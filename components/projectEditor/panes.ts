import type { ComponentType } from 'react';
import { ContractsPane } from './contracts/ContractsPane.tsx';
import { DetailsPane } from './details/DetailsPane.tsx';
import { IntegrationsPane } from './integrations/IntegrationsPane.tsx';
import { NotificationsPane } from './notifications/NotificationsPane.tsx';
import type { ProjectTab } from './openProject.ts';
import { RatesPane } from './rates/RatesPane.tsx';
import { ResourcesPane } from './resources/ResourcesPane.tsx';
import { SettingsPane } from './settings/SettingsPane.tsx';

interface Pane {
  readonly Content: ComponentType;
  /** What concerns money, keys and settings is not even built for others. */
  readonly isForOwners?: boolean;
}

/** What stands under each tab. The chat has a place of its own. */
export const PANES: Readonly<Partial<Record<Exclude<ProjectTab, 'message'>, Pane>>> = {
  details: { Content: DetailsPane },
  resources: { Content: ResourcesPane },
  settings: { Content: SettingsPane, isForOwners: true },
  contracts: { Content: ContractsPane, isForOwners: true },
  rates: { Content: RatesPane, isForOwners: true },
  notifications: { Content: NotificationsPane },
  integrations: { Content: IntegrationsPane, isForOwners: true },
};
