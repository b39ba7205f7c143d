import { groupProjects } from '#components/projects/groupProjects.ts';
import { foldText } from '#core/lib/foldText.ts';
import type { Project } from '#core/records/project.ts';

/** A client with its open projects. */
export interface ClientProjects {
  readonly id: string;
  readonly title: string;
  readonly color: string;
  readonly projects: readonly Project[];
}

export type ChooserLine = ClientProjects | Project;

const toLines = (groups: readonly ClientProjects[]): readonly ChooserLine[] =>
  groups.flatMap((group) => [group, ...group.projects]);

/** What somebody can be invited into, by client. */
export function openByClient(projects: readonly Project[]) {
  const open = projects.filter(({ status, name }) => status === 'open' && name.trim());
  return groupProjects(open);
}

/** The lines of the chooser: each client above those of its projects that the filter keeps. */
export function chooserLines(groups: ReturnType<typeof openByClient>, filter: string): readonly ChooserLine[] {
  const sought = foldText(filter.trim());
  const kept = groups.map(({ key, title, color, entries }) => ({
    id: `client ${key}`,
    title,
    color,
    projects: entries.filter(({ text }) => text.includes(sought)).map(({ project }) => project),
  }));
  return toLines(kept.filter(({ projects }) => projects.length > 0));
}

/** What a click on a client makes of the selection: all of the projects shown below it, or none when it has them all. */
export function toggleAll(
  chosen: readonly string[],
  { projects }: Pick<ClientProjects, 'projects'>,
): readonly string[] {
  const shown = projects.map(({ id }) => id);
  const missing = shown.filter((id) => !chosen.includes(id));
  return missing.length > 0 ? [...chosen, ...missing] : chosen.filter((id) => !shown.includes(id));
}
