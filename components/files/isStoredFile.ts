import type { ProjectResource } from '#core/records/project.ts';

type Entry = Partial<Pick<ProjectResource, 'id' | 'type' | 'resource_type'>>;

export type StoredFile<File extends Entry> = File & Pick<ProjectResource, 'id'>;

/** Only files have a description. Links and notes have numbers of their own, which may be those of other files. */
export function isStoredFile<File extends Entry>(entry: File): entry is StoredFile<File> {
  const { id, type = '', resource_type } = entry;
  return Boolean(id) && resource_type !== 'project_resource' && !['link', 'note', 'asana'].includes(type);
}
