import { foldText } from '#core/lib/foldText.ts';
import { getNameReduction } from '#core/lib/names.ts';
import { TASK_PRIORITIES } from '#core/lib/priorities.ts';
import { type Id, sameId } from '#core/lib/sameId.ts';
import type { Client } from '#core/records/client.ts';
import type { CompanyUser } from '#core/records/person.ts';
import type { Project } from '#core/records/project.ts';
import type { Tag } from '#core/records/tag.ts';
import type { TaskPriority } from '#core/records/task.ts';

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

/** Those whose text contains `query`; people and projects sorted by how likely they are meant, with `me` first. */
export function filterTitleEntries<Entry extends { readonly kind: string; readonly id: Id; readonly display: string }>(
  entries: readonly Entry[],
  query: string,
  me: number | undefined,
): readonly Entry[] {
  const sought = foldText(query);
  const found = sought ? entries.filter(({ display }) => foldText(display).includes(sought)) : entries;
  const kind = entries[0]?.kind;
  if (kind !== 'person' && kind !== 'project') return found;
  const rank = ({ id, display }: Entry) => {
    const text = foldText(display);
    const isFirst = kind === 'person' ? sameId(id, me) : text.startsWith(`${sought}-`); // the whole code of a project
    return isFirst ? 0 : text.startsWith(sought) ? 1 : 2;
  };
  return found.toSorted((a, b) => rank(a) - rank(b));
}
