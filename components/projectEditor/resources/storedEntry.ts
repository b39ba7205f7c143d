import type { ProjectResource } from '#core/records/project.ts';
import { identityOf } from '../../files/viewedResource.ts';
import type { EditedResource } from '../openProject.ts';

/** A file, link or note that the server has. */
export type StoredEntry = EditedResource & Pick<ProjectResource, 'id'>;

export const isStored = (entry: EditedResource): entry is StoredEntry => Boolean(entry.id);

/** Names an entry among all others of its project. */
export const keyOf = (entry: EditedResource): string => (isStored(entry) ? identityOf(entry) : entry.token!);

/** Links and notes have a request of their own. A file may be of the type "link" all the same. */
export const isFile = ({ resource_type }: EditedResource): boolean => resource_type !== 'project_resource';

/** Whether both are the same entry, though one may be from before the file was saved with the project. */
export function isSameEntry(one: EditedResource, other: EditedResource): boolean {
  if (keyOf(one) === keyOf(other)) return true;
  return isStored(one) !== isStored(other) && isFile(one) && isFile(other) && pathOf(one) === pathOf(other);
}

const pathOf = ({ file_path, filename }: EditedResource) => file_path || filename;
