import { api } from '../api/ApiClient.ts';
import { apiPath } from '../lib/apiPath.ts';
import type { Project } from '../records/project.ts';
import { list } from '../records/record.ts';
import { type Tag, tag } from '../records/tag.ts';
import type { Task } from '../records/task.ts';

/** Those of all projects. */
export function getTags() {
  return api.expecting({ tags: list(tag) }).get('tags');
}

export function createTag(title: string, projectId: Project['id']) {
  return api.expecting({ tag }).post('tags', { title, project_id: projectId });
}

export function updateTag(id: Tag['id'], title: string) {
  return api.put(apiPath`tags/update/${id}`, { title });
}

export function deleteTag(id: Tag['id']) {
  return api.delete(apiPath`tags/delete/${id}`);
}

/** Sets a task's tags: the whole list. */
export function assignTags(taskId: Task['id'], tagIds: readonly Tag['id'][]) {
  return api.post(apiPath`assign-tag/${taskId}`, { tags: tagIds });
}
