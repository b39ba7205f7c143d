import { findProjectsByQuery } from '#core/lib/titles.ts';
import type { Project } from '#core/records/project.ts';

type Named = Pick<Project, 'name' | 'acronym' | 'client_name'>;

/** Stands in a note to move its timer to a project: ":APP ". */
export interface ProjectCode<P> {
  readonly project: P;
  readonly start: number;
  /** Behind the blank that ends it. */
  readonly end: number;
}

/** The colon of "10:30" or "http://host:3" begins none. */
const CODE = /(?<!\S):([\p{L}\p{N}-]+)\s/gu;
const TWO_LETTERS = /\p{L}.*\p{L}/u;

export function findProjectCodes<P extends Named>(text: string, projects: readonly P[]): readonly ProjectCode<P>[] {
  return [...text.matchAll(CODE)].flatMap((found) => {
    const code = found[1]!;
    const project = isProjectCode(code, projects) && findProjectsByQuery(code, projects)[0]?.project;
    return project ? { project, start: found.index, end: found.index + found[0].length } : [];
  });
}

/** Whether enough is typed to mean a project: "Nice :D" is a smile, unless the acronym of one is "D". */
export function isProjectCode(typed: string, projects: readonly Pick<Project, 'acronym'>[]): boolean {
  const code = typed.toUpperCase();
  return TWO_LETTERS.test(typed) || projects.some(({ acronym }) => acronym?.toUpperCase() === code);
}
