/*
 * Creates, changes and deletes a project's links and notes, and changes the details of its files
 * under a separate path. Answers that carry a link or note are read with `linkOrNote`; the delete
 * and the file change ask for no shape.
 */
import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { apiPath } from '../lib/apiPath.ts';
import { linkOrNote, type Project, type ProjectResource } from '../records/project.ts';

export interface NewProjectResource {
  readonly project_id: Project['id'];
  readonly url?: string;
  readonly label?: string;
  /** A note's text, as HTML. */
  readonly body?: string;
  readonly type?: 'link' | 'note';
}

/**
 * The fields are named one by one, so extras on a caller's object, such as `sort_order`, are not
 * sent. A note must give its `type`, or it goes out as a link.
 */
export function createProjectResource({ project_id, url, label, body, type = 'link' }: NewProjectResource) {
  return api
    .expecting({ resource: linkOrNote })
    .post('project-resources', { project_id, url, label, body, type }, jsonBody);
}

/** Changes a link or a note. */
export function updateProjectResource(
  id: ProjectResource['id'],
  fields: Partial<Pick<ProjectResource, 'sort_order' | 'is_featured' | 'label' | 'name' | 'body' | 'url'>>,
) {
  return api.expecting({ resource: linkOrNote }).put(apiPath`project-resources/${id}`, fields, jsonBody);
}

export function deleteProjectResource(id: ProjectResource['id']) {
  return api.delete(apiPath`project-resources/${id}`);
}

/** Changes what is said of a project's file. */
export function updateProjectFileMeta(
  id: ProjectResource['id'],
  meta: Partial<Pick<ProjectResource, 'description' | 'sort_order' | 'is_featured' | 'name'>>,
) {
  return api.put(apiPath`project-files/${id}/meta`, meta, jsonBody);
}
