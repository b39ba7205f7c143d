import { foldText } from '#core/lib/foldText.ts';
import { getNameReduction } from '#core/lib/names.ts';
import { TASK_PRIORITIES } from '#core/lib/priorities.ts';
import { type Id, sameId } from '#core/lib/sameId.ts';
import type { Client } from '#core/records/client.ts';
import type { CompanyUser } from '#core/records/person.ts';
import type { Project } from '#core/records/project.ts';
import type { Tag } from '#core/records/tag.ts';
import type { TaskPriority } from '#core/records/task.ts';
import { beginsWord } from '../../people/beginsWord.ts';

export type TitlePerson = Pick<CompanyUser, 'id' | 'name'> &
  Partial<Pick<CompanyUser, 'color' | 'image_url' | 'avatar_url'>>;
export type TitleTag = Pick<Tag, 'id' | 'title'>;

/** What can be picked while a title is typed. */
export type TitleEntry = { readonly display: string } & (
  | { readonly kind: 'person'; readonly id: number; readonly person: TitlePerson }
  | { readonly kind: 'priority'; readonly id: TaskPriority }
  | { readonly kind: 'tag'; readonly id: number }
  | { readonly kind: 'project'; readonly id: string; readonly project: Project }
  | { readonly kind: 'client'; readonly id: string; readonly client: Client }
);

export interface TitleSources {
  readonly people: readonly TitlePerson[];
  readonly tags: readonly TitleTag[];
  readonly projects: readonly Project[];
  readonly clients: readonly Client[];
}

/** What each trigger offers, by the name of its list. */
export const TRIGGERS = { '@': 'People', '!': 'Priorities', '[': 'Tags', ':': 'Projects', ';': 'Clients' } as const;
export type Trigger = keyof typeof TRIGGERS;

/** Everything that the trigger offers. */
export function listTitleEntries(trigger: Trigger, { people, tags, projects, clients }: TitleSources): TitleEntry[] {
  switch (trigger) {
    case '@':
      return people.map((person) => ({ kind: 'person', id: person.id, display: person.name, person }));
    case '!':
      return TASK_PRIORITIES.map(({ value, label }) => ({ kind: 'priority', id: value, display: label }));
    case '[':
      return tags.map(({ id, title }) => ({ kind: 'tag', id, display: title }));
    case ':':
      return projects.map((project) => {
        const { id, name, acronym } = project;
        return { kind: 'project', id, display: `${acronym || getNameReduction(name)}-${name}`, project };
      });
    case ';':
      return clients.map((client) => ({ kind: 'client', id: client.id, display: client.name ?? '', client }));
  }
}

interface Named {
  /** "date" in commitments. */
  readonly kind: string;
  readonly id: Id;
  readonly display: string;
}

/** Those whose text contains `query`, the likeliest first. */
export function filterTitleEntries<Entry extends Named>(
  entries: readonly Entry[],
  query: string,
  me: number | undefined,
): readonly Entry[] {
  const sought = foldText(query);
  const rank = (entry: Entry) => {
    const { kind, id, display } = entry;
    const text = foldText(display);
    if (!isNamed(entry, query)) return 3;
    // The whole code of a project, or oneself.
    const isFirst = kind === 'project' ? text.startsWith(`${sought}-`) : kind === 'person' && sameId(id, me);
    return isFirst ? 0 : text.startsWith(sought) ? 1 : 2;
  };
  return entries
    .filter(({ display }) => !sought || foldText(display).includes(sought))
    .map((entry) => ({ entry, rank: rank(entry) }))
    .toSorted((a, b) => a.rank - b.rank)
    .map(({ entry }) => entry);
}

/** Whether Enter behind `query` picks the entry: "Lunch for @all" isn't meant for Wallace, nor "Party :D" for a project. */
export function isMeant(entry: Named, query: string): boolean {
  const isSmiley = /^(project|client)$/.test(entry.kind) && !/\p{L}[\p{L}\p{N}]/u.test(query);
  return query !== '' && !isSmiley && isNamed(entry, query);
}

/** Names of dates are several words in one: "!2pm" asks for "today2pm". */
const isNamed = ({ kind, display }: Named, query: string) =>
  kind === 'date' || foldText(display).startsWith(foldText(query)) || beginsWord(display, query);
