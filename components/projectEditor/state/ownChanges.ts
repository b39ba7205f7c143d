import type { Project } from '#core/records/project.ts';
import { registerPersonalState } from '#core/session/personalState.ts';
import { partsAt, placeOf } from '#core/session/unsentKinds.ts';
import { keepRecord, readRecord } from '#core/session/unsentRecords.ts';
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

const placeOfField = (projectId: Project['id'], field: Field) => placeOf('project', projectId, field);
const has = (place: string) => unsentTexts.now().has(place);

/** Where the description is kept that somebody is writing. */
export const descriptionPlace = (projectId: Project['id']) => placeOf('project', projectId, 'description');

/** The project to which something belongs that is kept at a place. */
export const projectAt = (place: string): Project['id'] | undefined => partsAt('project', place)?.[0];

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
      const place = placeOfField(projectId, field);
      return has(place) ? [[field, readRecord<Changes[Field]>(place)] as const] : [];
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
    FIELDS.some((field) => has(placeOfField(projectId, field))) || has(descriptionPlace(projectId)),

  /** Without a value the field is as the server has it. */
  set<Name extends Field>(projectId: Project['id'], field: Name, value: Changes[Name] | undefined): void {
    const place = placeOfField(projectId, field);
    if (value === undefined) unsentTexts.remove(place);
    else keepRecord(place, value, typeof value === 'string' ? value : '');
  },

  /** The server has these. What was changed again since then stays. */
  settle(projectId: Project['id'], sent: OwnChanges): void {
    const now = ownChanges.of(projectId);
    for (const field of Object.keys(sent) as Field[]) {
      const place = placeOfField(projectId, field);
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
    for (const field of FIELDS) unsentTexts.remove(placeOfField(projectId, field));
  },
};
