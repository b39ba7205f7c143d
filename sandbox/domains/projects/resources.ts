/*
 * Adds, changes and deletes the links and notes of projects, and places resources in their
 * project's order. Access follows from the projects a person sees: adding goes through
 * `findProject`, changing and deleting through `findResource`. Files share the list and its order,
 * but `findResource` passes them over by their `resource_type`. Bad input ends in an exception
 * before the records change.
 */
import { NO_ADDRESS, typedAddress } from '#core/lib/linkAddress.ts';
import { type Call, found, Refusal, type Routes } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import type { Records } from '../../records.ts';
import { change } from '../../rows.ts';
import { line, readFields, text, webAddress } from '../../sentFields.ts';
import { nextFileId } from '../tasks/taskFiles.ts';
import type { ProjectResourceRow } from './projectRecords.ts';
import { findProject, resourceRecord, visibleProjects } from './projects.ts';

export const resources: Routes = {
  'POST project-resources': {
    for: 'staff',
    needs: ['project_id'],
    answer(call) {
      const { records, sent, clock } = call;
      const { id: project_id } = findProject(sent.project_id, call);
      const isNote = sent.type === 'note';
      const label = line(sent.label);
      if (isNote && !label) refuse('label', 'A note needs a title.');
      // A link without a url still goes through `webAddress`, as empty text. A note skips this and
      // keeps null.
      const { url = null } = isNote ? {} : readFields({ url: webAddress }, { url: sent.url ?? '' });
      // By now a note has a label, so only a link can fall back on its url for a name. The place
      // is worked out before the row joins the list.
      const resource: ProjectResourceRow = {
        id: nextFileId(records),
        project_id,
        name: label ?? url!,
        filename: null,
        file_path: null,
        url,
        label,
        type: isNote ? 'note' : 'link',
        body: isNote ? text(sent.body) : null,
        description: null,
        instructions: null,
        preview: null,
        resource_type: 'project_resource',
        sort_order: nextPlace(project_id, records),
        is_featured: true,
        created_at: serverTime(clock.now()),
      };
      records.projectResources.push(resource);
      return { resource: resourceRecord(resource) };
    },
  },

  'DELETE project-resources/<id>': {
    for: 'staff',
    answer(call) {
      const row = findResource(call);
      // Compares by identity, which works because `findResource` returns the very row that stands
      // in this list.
      call.records.projectResources = call.records.projectResources.filter((other) => other !== row);
      return {};
    },
  },

  // A link or a note. One dialog calls its label a name.
  'PUT project-resources/<id>': {
    for: 'staff',
    answer(call) {
      // The sent `name` counts only where `label` is undefined; a label sent as null is still a
      // label.
      const { label = call.sent.name, url, body } = call.sent;
      const row = findResource(call);
      // Fields that weren't sent are left out altogether, so the row keeps its values for them. A
      // label that reads as nothing leaves the name to the url just sent, then to the one the row
      // has. `address` and `placeOf` may refuse here, before `change` is called.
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

/** A link or a note. */
const findResource = (call: Call) =>
  found(
    visibleResources(call).find((row) => row.id === Number(call.path.id) && row.resource_type === 'project_resource'),
    'Resource',
  );

/** Behind all that a project has. */
export function nextPlace(projectId: string, { projectResources }: Pick<Records, 'projectResources'>): number {
  const places = projectResources.filter((row) => row.project_id === projectId).map((row) => row.sort_order ?? 0);
  // The -1 gives an empty project 0 as its first place. Places 0, 1 and 4 give 5: gaps aren't
  // filled.
  return Math.max(-1, ...places) + 1;
}

/** The files, links and notes of the projects that a person sees. */
export function visibleResources(call: Call): ProjectResourceRow[] {
  const projects = visibleProjects(call).map((project) => project.id);
  return call.records.projectResources.filter((row) => projects.includes(row.project_id));
}

/** Where a resource stands in its project, as far as that was sent. */
export function placeOf({ sent }: Call): Partial<Pick<ProjectResourceRow, 'sort_order' | 'is_featured'>> {
  const { sort_order, is_featured } = sent;
  // `Number.isFinite` doesn't convert, so the text "3" and null are refused as well as NaN.
  if (sort_order !== undefined && !Number.isFinite(sort_order)) refuse('sort_order', 'That is no place in the list.');
  return {
    ...(sort_order !== undefined && { sort_order: Number(sort_order) }),
    ...(is_featured !== undefined && { is_featured: Boolean(is_featured) }),
  };
}

/** A link that pages may open. */
const address = (value: unknown) => typedAddress(text(value) ?? '') ?? refuse('url', NO_ADDRESS);

/** Ends the request. Viewers show `error`, forms what is said of each field. */
export function refuse(field: string, error: string): never {
  // As the return type is `never`, callers can put this after `??` and go on with a value that is
  // known to be there. A missing title gives `errors: { label: ['A note needs a title.'] }`.
  throw new Refusal(422, error, { error, errors: { [field]: [error] } });
}
