import type { Project, ProjectResource } from '../records/project.ts';

/** An entry of a project's files, links and notes. What was added just now has no id yet. */
export type ResourceEntry = Partial<Omit<ProjectResource, 'resource_type'>> & {
  readonly resource_type?: ProjectResource['resource_type'] | undefined;
};

/**
 * The files, links and notes of a project as one list, in the order in which people see them. Links and notes are numbered
 * apart from files: `resource_type` says whose `id` it is.
 */
export function resourcesOf({ files, resources }: Pick<Project, 'files' | 'resources'>): readonly ProjectResource[] {
  const entries = [
    ...files.map((file) => ({ ...file, resource_type: 'file' as const })),
    ...resources.map((resource) => ({
      ...resource,
      resource_type: 'project_resource' as const,
      type: resource.type || 'link',
      filename: resource.url, // the viewer looks for it there
      file_path: resource.url,
      name: resource.label || resource.url || resource.name,
    })),
  ];
  return inShownOrder(entries.toSorted((one, other) => compareTexts(one.created_at, other.created_at)));
}

/** The other way round: as the record of a project keeps them. */
export function splitResources(entries: readonly ProjectResource[]): Pick<Project, 'files' | 'resources'> {
  const isFile = ({ resource_type }: ProjectResource) => resource_type === 'file';
  return { files: entries.filter(isFile), resources: entries.filter((entry) => !isFile(entry)) };
}

/** By the place that people gave them; those without one stand where they are. */
export function inShownOrder<Entry extends ResourceEntry>(entries: readonly Entry[]): readonly Entry[] {
  const placed = entries.map((entry, index) => ({ entry, place: entry.sort_order ?? index }));
  return placed.toSorted((one, other) => one.place - other.place).map(({ entry }) => entry);
}

/** Shown in the project's header. */
export const isFeatured = ({ is_featured }: ResourceEntry): boolean => is_featured !== false;

export function kindOf({ type, resource_type }: ResourceEntry): 'file' | 'link' | 'note' {
  if (type === 'note') return 'note';
  return type === 'link' || resource_type === 'project_resource' ? 'link' : 'file';
}

export const labelOf = ({ label, name, filename }: ResourceEntry): string => label || name || filename || '(untitled)';

export const addressOf = ({ url, file_path }: ResourceEntry): string | undefined => url || file_path || undefined;

const compareTexts = (one: string, other: string) => (one < other ? -1 : Number(one > other));
