import type { Project } from '#core/records/project.ts';
import type { Timer } from '#core/records/timer.ts';
import { projectChanges } from '../projectChanges.ts';
import { findProjectCodes } from './projectCodes.ts';

/**
 * What a timer's note, as it reads now, changes on the timer. A project code that was typed into it (":APP ") moves the
 * time there; one in the lines that were `added` by themselves doesn't, nor one that stood there before.
 */
export function noteChanges(
  timer: Pick<Timer, 'notes' | 'project_id' | 'task_id'>,
  note: string,
  projects: readonly Pick<Project, 'id' | 'name' | 'acronym' | 'client_name'>[],
  added = '',
): Partial<Timer> {
  if (note === timer.notes) return {};
  const known = findProjectCodes(`${timer.notes}\n${added}\n`, projects).map(({ project }) => project);
  const code = findProjectCodes(note, projects).find(({ project }) => !known.includes(project));
  if (!code) return { notes: note };
  const notes = (note.slice(0, code.start) + note.slice(code.end)).trim();
  return { ...projectChanges({ id: code.project.id, client_id: null }, timer), notes };
}
