import { createContext, type ReactNode } from 'react';
import type { Project, ProjectResource } from '#core/records/project.ts';
import type { Load } from '#ui/loading/onDemand.tsx';

/** What lies along the viewer's lower edge. The viewer isn't drawn again when it changes. */
export const ViewerDock = createContext<ReactNode>(undefined);

export interface VaultSectionProps {
  readonly projectId: Project['id'];
  /** Of the file, link or note on show. */
  readonly id: ProjectResource['id'];
  readonly type: ProjectResource['resource_type'];
  readonly isExpanded: boolean;
  readonly onToggle: (isExpanded: boolean) => void;
}

/** The vault's domain comes after that of the files, so its section is handed in. */
export const VaultSectionContext = createContext<Load<VaultSectionProps> | undefined>(undefined);
