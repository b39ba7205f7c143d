import { extractProjectFromText, findProjectsByQuery } from '#core/lib/titles.ts';
import type { Project } from '#core/records/project.ts';

/** A project, as far as typed codes name it. */
export type CodedProject = Pick<Project, 'id' | 'name' | 'acronym' | 'client_name'>;

const PREFIX = /^([A-Za-z0-9-]+):\s+/;
const SUFFIX = /:[A-Za-z0-9-]+\s$/;

/** Takes the project code out of a title such as "ACR: Fix login" or "Fix login :ACR ", if a project has it. */
export function detectTitleProject<P extends CodedProject>(
  title: string,
  projects: readonly P[],
): { readonly project: P; readonly title: string } | undefined {
  const prefix = PREFIX.exec(title);
  if (!prefix && !SUFFIX.test(title)) return undefined;
  const [named] = findProjectsByQuery(prefix?.[1] ?? '', projects);
  if (prefix && named) return { project: named.project, title: title.slice(prefix[0].length).trim() };
  const { project, cleanedText } = extractProjectFromText(title, projects);
  // The next word may be typed already, right behind the last one.
  const end = cleanedText && SUFFIX.test(title) ? ' ' : '';
  return project && { project, title: cleanedText + end };
}
