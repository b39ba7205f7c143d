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
