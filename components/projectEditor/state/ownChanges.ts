import { parseRecord } from '#core/lib/parseRecord.ts';
import type { Project } from '#core/records/project.ts';
import { registerPersonalState } from '#core/session/personalState.ts';
import { holdText } from '#core/session/textLocks.ts';
import { type UnsentText, unsentTexts } from '#core/session/unsentTexts.ts';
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

const START = 'project ';
const placeOf = (projectId: Project['id'], field: Field | 'description') => `${START}${projectId} ${field}`;

/** Where the description is kept that somebody is writing. */
export const descriptionPlace = (projectId: Project['id']) => placeOf(projectId, 'description');

/** The project to which something belongs that is kept at a place. */
export const projectAt = (place: string): Project['id'] | undefined =>
  place.startsWith(START) ? place.split(' ')[1] : undefined;

/** The same value for the same entry, by which a change is known again. */
const values = new WeakMap<UnsentText, unknown>();

function valueOf(kept: UnsentText): unknown {
  if (!values.has(kept)) values.set(kept, parseRecord<{ value: unknown }>(String(kept.data?.change))?.value);
  return values.get(kept);
}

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
    const texts = unsentTexts.now();
    const kept = FIELDS.flatMap((field) => {
      const entry = texts.get(placeOf(projectId, field));
      return entry ? [[field, valueOf(entry)] as const] : [];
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
    [...FIELDS, 'description' as const].some((field) => unsentTexts.now().has(placeOf(projectId, field))),

  /** Without a value the field is as the server has it. */
  set<Name extends Field>(projectId: Project['id'], field: Name, value: Changes[Name] | undefined): void {
    const place = placeOf(projectId, field);
    if (value === undefined) return unsentTexts.remove(place);
    unsentTexts.keep(place, {
      text: typeof value === 'string' ? value : '',
      data: { change: JSON.stringify({ value }) },
    });
    holdText(place);
  },

  /** The server has these. What was changed again since then stays. */
  settle(projectId: Project['id'], sent: OwnChanges): void {
    const now = ownChanges.of(projectId);
    for (const field of Object.keys(sent) as Field[]) {
      const place = placeOf(projectId, field);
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
    for (const field of FIELDS) unsentTexts.remove(placeOf(projectId, field));
  },
};
