import { extractProjectFromText, findProjectsByQuery, WHOLE_ACRONYM } from '#core/lib/titles.ts';
import type { Project } from '#core/records/project.ts';

export type CodedProject = Pick<Project, 'id' | 'name' | 'acronym' | 'client_name'>;

const PREFIX = /^([A-Za-z0-9-]+):\s+/;
const SUFFIX = /:[A-Za-z0-9-]+\s$/;

export interface NamedProject<P> {
  readonly project: P;
  /** Without what has named it. */
  readonly title: string;
}

/**
 * Takes the project code out of a search such as "ACR: Fix login" or "Fix login :ACR ", if a project has it. A first word
 * counts only as a whole acronym, and where no project is chosen.
 */
export function detectSearchedProject<P extends CodedProject>(
  title: string,
  projects: readonly P[],
  isChosen = false,
): NamedProject<P> | undefined {
  const prefix = PREFIX.exec(title);
  if (!prefix && !SUFFIX.test(title)) return undefined;
  const named = findProjectsByQuery(prefix?.[1] ?? '', projects).find(({ rank }) => rank === WHOLE_ACRONYM);
  if (prefix && named && !isChosen) {
    return { project: named.project, title: title.slice(prefix[0].length).trim() };
  }
  const { project, cleanedText } = extractProjectFromText(title, projects);
  // The next word may be typed already, right behind the last one.
  const end = cleanedText && SUFFIX.test(title) ? ' ' : '';
  return project && { project, title: cleanedText + end };
}
