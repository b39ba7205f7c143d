import type { ComponentType } from 'react';
import { ContractsPane } from './contracts/ContractsPane.tsx';
import { IntegrationsPane } from './integrations/IntegrationsPane.tsx';
import type { ProjectTab } from './openProject.ts';

interface Pane {
  readonly Content: ComponentType;
  /** What concerns money, keys and settings is not even built for others. */
  readonly isForOwners?: boolean;
}

/** What stands under each tab. The chat has a place of its own. */
export const PANES: Readonly<Partial<Record<Exclude<ProjectTab, 'message'>, Pane>>> = {
  contracts: { Content: ContractsPane, isForOwners: true },
  integrations: { Content: IntegrationsPane, isForOwners: true },
};
