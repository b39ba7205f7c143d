import type { ComponentType } from 'react';
import { ContractsPane } from './ContractsPane.tsx';
import { DetailsPane } from './details/DetailsPane.tsx';
import { IntegrationsPane } from './integrations/IntegrationsPane.tsx';
import { NotificationsPane } from './notifications/NotificationsPane.tsx';
import type { ProjectTab } from './openProject.ts';
import { RatesPane } from './rates/RatesPane.tsx';
import { ResourcesPane } from './resources/ResourcesPane.tsx';
import { SettingsPane } from './settings/SettingsPane.tsx';

/** What stands under each tab. The chat has a place of its own. */
export const PANES: Readonly<Record<Exclude<ProjectTab, 'message'>, ComponentType>> = {
  details: DetailsPane,
  resources: ResourcesPane,
  settings: SettingsPane,
  contracts: ContractsPane,
  rates: RatesPane,
  notifications: NotificationsPane,
  integrations: IntegrationsPane,
};
