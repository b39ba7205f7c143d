import { getNameReduction } from '#core/lib/names.ts';
import type { Project } from '#core/records/project.ts';
import type { Task } from '#core/records/task.ts';

/** What would end a reference, or make formatted text of the message. */
const UNSAFE: Readonly<Record<string, string>> = { '[': '(', ']': ')', '<': '‹', '>': '›', '\n': ' ' };

/** The name by which messages refer to a project. */
export const projectCode = ({ acronym, name }: Pick<Project, 'acronym' | 'name'>) => acronym || getNameReduction(name);

export const projectReference = (project: Pick<Project, 'acronym' | 'name'>) => `[#${projectCode(project)}]`;

/** Holds the title as well, for readers who don't get to see the task. */
export function taskReference({ id, title }: Pick<Task, 'id' | 'title'>): string {
  const written = title.replace(/[[\]<>\n]/g, (sign) => UNSAFE[sign]!).trim();
  return written ? `[#${id}:${written}]` : `[#${id}]`;
}
