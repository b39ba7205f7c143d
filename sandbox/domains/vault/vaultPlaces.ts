import { sameId } from '#core/lib/sameId.ts';
import { type Call, found } from '../../call.ts';
import type { Records } from '../../records.ts';
import { oneOf, readFields } from '../../sentFields.ts';
import { findOpenVault, findOwnProject } from './vaultAccess.ts';
import type { VaultPlace } from './vaultRecords.ts';

/** A file, link or note that entries are kept with. */
interface PlaceWithName extends VaultPlace {
  readonly name: string;
  readonly url: string | null;
}

/** All of them: those of projects and the files of their tasks. */
export function vaultPlaces({ projectResources, tasks }: Records): PlaceWithName[] {
  const ofProjects = projectResources.map(({ id, ...resource }) => ({ ...resource, resource_id: id }));
  const ofTasks = tasks.flatMap(({ project_id, deleted_at, files }) =>
    project_id === null || deleted_at
      ? []
      : files.map(({ id, name, type, filename }) => ({
          resource_id: id,
          resource_type: 'file' as const,
          project_id,
          name,
          url: type === 'link' ? filename : null,
        })),
  );
  return [...ofProjects, ...ofTasks];
}

/** Whether entries belong there. Those of a file that has moved to another project were sealed for its former one. */
export const isAt = (entries: VaultPlace, { resource_id, resource_type, project_id }: VaultPlace) =>
  entries.resource_id === resource_id && entries.resource_type === resource_type && entries.project_id === project_id;

/** The one that the request names, in a project of the person who asks. */
export function findPlace(call: Call): VaultPlace {
  const { resource_type = 'project_resource' } = readFields(
    { resource_type: oneOf('project_resource', 'file') },
    call.sent,
  );
  const { resource_id, project_id } = found(
    vaultPlaces(call.records).find(
      (place) => sameId(place.resource_id, call.path.id) && place.resource_type === resource_type,
    ),
    'Resource',
  );
  findOwnProject(project_id, call);
  return { resource_id, resource_type, project_id };
}

/** The same, when that person can also open the project's vault. */
export function findOpenPlace(call: Call): VaultPlace {
  const place = findPlace(call);
  findOpenVault(place.project_id, call);
  return place;
}
