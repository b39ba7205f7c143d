import { foldText } from '../lib/foldText.ts';
import { formatClientProjectTitle } from '../lib/names.ts';
import type { Project } from '../records/project.ts';
import { memoizeByList } from '../store/memoizeByList.ts';

type Named = Pick<Project, 'name'>;

const countNames = memoizeByList((projects: readonly Named[]) => {
  const counts = new Map<string, number>();
  for (const { name } of projects) counts.set(foldText(name), (counts.get(foldText(name)) ?? 0) + 1);
  return counts;
});

/** Whether several projects have this one's name, as many clients have a "Website": then who chooses needs the client, too. */
export const hasNamesake = ({ name }: Named, projects: readonly Named[]): boolean =>
  (countNames(projects).get(foldText(name)) ?? 0) > 1;

/** What to call a project where somebody chooses among `projects`, in plain text. */
export const distinctName = (
  project: Named & Partial<Pick<Project, 'client_name'>>,
  projects: readonly Named[],
): string =>
  hasNamesake(project, projects) ? formatClientProjectTitle(project.client_name, project.name, ' — ') : project.name;
