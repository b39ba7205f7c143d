import type { ProjectResource } from '#core/records/project.ts';

/** A file, link or note, as projects, tasks and chats list them: what the viewer reads of it. */
export type ViewedResource = Partial<
  Pick<
    ProjectResource,
    | 'id'
    | 'type'
    | 'name'
    | 'label'
    | 'filename'
    | 'file_path'
    | 'url'
    | 'preview'
    | 'body'
    | 'description'
    | 'instructions'
    | 'resource_type'
  >
>;

/** Files and links are numbered apart; what is not stored yet has no number. */
export function identityOf({ id, resource_type, filename, file_path, preview }: ViewedResource): string {
  return id ? `${resource_type} ${id}` : `${filename || file_path || preview}`;
}
