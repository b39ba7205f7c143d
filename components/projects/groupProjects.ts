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
 * The projects with `query` in their name, their acronym or their client's name. Enter takes the first one: what is called
 * just that comes before all others, then what has it as a word, such as "Project 27" before "Project 273".
 */
export function searchProjects<P>(groups: readonly ProjectGroup<P>[], query: string) {
  const sought = foldText(query.trim()); // phones add a blank to each word
  return groups
    .map(({ key, title, color, entries }) => {
      const found = entries
        .filter(({ text }) => text.includes(sought))
        .map(({ project, text }) => ({ project, fit: fitOf(text, sought) }))
        .toSorted(byFit);
      return { key, title, color, fit: found[0]?.fit ?? 0, options: found.map(({ project }) => project) };
    })
    .filter(({ options }) => options.length > 0)
    .toSorted(byFit);
}

function fitOf(text: string, sought: string): number {
  if (!sought) return 0;
  const names = text.split('\n', 2);
  if (names.includes(sought)) return 2;
  return Number(names.some((name) => ` ${name} `.includes(` ${sought} `)));
}

type Fitting = { readonly fit: number };
const byFit = (one: Fitting, other: Fitting) => other.fit - one.fit;
