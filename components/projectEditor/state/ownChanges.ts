import type { Project } from '#core/records/project.ts';
import { registerPersonalState } from '#core/session/personalState.ts';
import { unsentRecords } from '#core/session/unsentRecords.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import type { Changes, OwnChanges } from './changes.ts';

type Field = keyof Changes;

const FIELDS: readonly Field[] = [
  'name',
  'acronym',
  'status',
  'client',
  'default_task_owner',
  'assigned',
  'tags',
  'statusList',
  'files',
  'notifications',
];

const unsent = unsentRecords<Changes[Field]>('project');
const idOf = (projectId: Project['id'], field: Field | 'description') => `${projectId} ${field}`;

/** Where the description is kept that somebody is writing. */
export const descriptionPlace = (projectId: Project['id']) => unsent.placeOf(idOf(projectId, 'description'));

/** The project to which something belongs that is kept at a place. */
export const projectAt = (place: string): Project['id'] | undefined => /^project (\S+)/.exec(place)?.[1];

const NONE: OwnChanges = {};
const last = new Map<Project['id'], OwnChanges>();
registerPersonalState(() => last.clear());

/**
 * What the person has changed of projects and the server doesn't have yet. It stays on this machine whatever becomes of the
 * page, and belongs to the project in which it was made.
 */
export const ownChanges = {
  subscribe: unsentTexts.subscribe,

  /** The same record until something changes. */
  of(projectId: Project['id']): OwnChanges {
    const kept = FIELDS.flatMap((field) => {
      const id = idOf(projectId, field);
      return unsent.has(id) ? [[field, unsent.read(id)] as const] : [];
    });
    const before = last.get(projectId) ?? NONE;
    const isSame =
      kept.length === Object.keys(before).length && kept.every(([field, value]) => before[field] === value);
    if (isSame) return before;
    const now = Object.fromEntries(kept) as OwnChanges;
    last.set(projectId, now);
    return now;
  },

  /** The description counts, too. */
  hasAny: (projectId: Project['id']): boolean =>
    [...FIELDS, 'description' as const].some((field) => unsent.has(idOf(projectId, field))),

  /** Without a value the field is as the server has it. */
  set<Name extends Field>(projectId: Project['id'], field: Name, value: Changes[Name] | undefined): void {
    const id = idOf(projectId, field);
    if (value === undefined) unsent.remove(id);
    else unsent.keep(id, value, typeof value === 'string' ? value : '');
  },

  /** The server has these. What was changed again since then stays. */
  settle(projectId: Project['id'], sent: OwnChanges): void {
    const now = ownChanges.of(projectId);
    for (const field of Object.keys(sent) as Field[]) {
      const place = unsent.placeOf(idOf(projectId, field));
      // With its text, by which other windows know that it was sent.
      if (now[field] === sent[field]) unsentTexts.remove(place, unsentTexts.now().get(place)?.text);
    }
  },

  /** The person gives up all of it, with the description. */
  forget(projectId: Project['id']): void {
    ownChanges.forgetChoices(projectId);
    unsentTexts.remove(descriptionPlace(projectId));
  },

  forgetChoices(projectId: Project['id']): void {
    for (const field of FIELDS) unsent.remove(idOf(projectId, field));
  },
};
