import { DEFAULT_CLIENT_COLOR } from '#core/lib/colors.ts';
import { foldText } from '#core/lib/foldText.ts';
import type { Project } from '#core/records/project.ts';

/** What the menu reads of a project. */
export type MenuProject = Pick<Project, 'id' | 'name' | 'acronym' | 'client_id' | 'client_name' | 'client_color'>;

/** A client with its projects, in the order of their names. */
interface ProjectGroup<P> {
  readonly key: string;
  readonly title: string;
  readonly color: string;
  readonly entries: {
    readonly project: P;
    /** What a search looks through, as `foldText` has it; what is typed in one line cannot span two of them. */
    readonly text: string;
  }[];
}

const { compare } = new Intl.Collator();

/** Sorts once for a list of projects, so that a search has only to leave some out. */
export function groupProjects<P extends MenuProject>(projects: readonly P[]): readonly ProjectGroup<P>[] {
  const groups = new Map<string, ProjectGroup<P>>();
  for (const project of projects) {
    const { name, acronym, client_id, client_name, client_color } = project;
    if (!name) continue;
    const key = client_id ? `id ${client_id}` : `name ${client_name ?? ''}`;
    const client = { key, title: client_name || 'No Client', color: client_color || DEFAULT_CLIENT_COLOR };
    const group = groups.get(key) ?? { ...client, entries: [] };
    group.entries.push({ project, text: foldText([name, acronym, client_name].join('\n')) });
    groups.set(key, group);
  }
  for (const { entries } of groups.values()) entries.sort((a, b) => compare(a.project.name, b.project.name));
  return [...groups.values()].sort((a, b) => compare(a.title, b.title));
}

/**
 * The projects with `query` in their name, their acronym or their client's name. Those whose whole name or acronym it is
 * come first, with their clients: Enter takes the first one.
 */
export function searchProjects<P>(groups: readonly ProjectGroup<P>[], query: string) {
  const sought = foldText(query.trim()); // phones add a blank to each word
  const isWhole = ({ text }: { readonly text: string }) => sought !== '' && text.split('\n', 2).includes(sought);
  return groups
    .map(({ key, title, color, entries }) => {
      const found = entries.filter(({ text }) => text.includes(sought)).toSorted(wholeFirst(isWhole));
      const isNamed = found.slice(0, 1).some(isWhole);
      return { key, title, color, isNamed, options: found.map(({ project }) => project) };
    })
    .filter(({ options }) => options.length > 0)
    .toSorted(wholeFirst(({ isNamed }) => isNamed));
}

/** Keeps the order among those that are, and among those that aren't. */
const wholeFirst =
  <Value>(isWhole: (value: Value) => boolean) =>
  (one: Value, other: Value) =>
    Number(isWhole(other)) - Number(isWhole(one));
