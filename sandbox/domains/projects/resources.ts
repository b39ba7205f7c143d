import { safeLink } from '#core/lib/links.ts';
import { type Call, found, Refusal, type Routes } from '../../call.ts';
import { change } from '../../rows.ts';
import { text } from '../../sentFields.ts';
import type { ProjectResourceRow } from './projectRecords.ts';
import { resourceRecord, visibleProjects } from './projects.ts';

export const resources: Routes = {
  // A link or a note. One dialog calls its label a name.
  'PUT project-resources/<id>': {
    for: 'staff',
    answer(call) {
      const { label = call.sent.name, url, body } = call.sent;
      const row = found(
        visibleResources(call).find(({ id }) => id === Number(call.path.id)),
        'Resource',
      );
      const fields = {
        ...(label !== undefined && { label: text(label), name: text(label) ?? text(url) ?? row.url ?? '' }),
        ...(url !== undefined && { url: address(url) }),
        ...(body !== undefined && { body: text(body) }),
        ...placeOf(call),
      };
      return { resource: resourceRecord(change(call.records.projectResources, row, fields)) };
    },
  },
};

/** The files, links and notes of the projects that a person sees. */
export function visibleResources(call: Call): ProjectResourceRow[] {
  const projects = visibleProjects(call).map((project) => project.id);
  return call.records.projectResources.filter((row) => projects.includes(row.project_id));
}

/** Where a resource stands in its project, as far as that was sent. */
export function placeOf({ sent }: Call): Partial<Pick<ProjectResourceRow, 'sort_order' | 'is_featured'>> {
  const { sort_order, is_featured } = sent;
  if (sort_order !== undefined && !Number.isFinite(sort_order)) refuse('sort_order', 'That is no place in the list.');
  return {
    ...(sort_order !== undefined && { sort_order: Number(sort_order) }),
    ...(is_featured !== undefined && { is_featured: Boolean(is_featured) }),
  };
}

/** A link that pages may open. */
const address = (value: unknown) => safeLink(text(value)) ?? refuse('url', 'That is no web address.');

/** Ends the request. Viewers show `error`, forms what is said of each field. */
export function refuse(field: string, error: string): never {
  throw new Refusal(422, error, { error, errors: { [field]: [error] } });
}
