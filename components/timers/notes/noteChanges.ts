import { extractProjectFromText } from '#core/lib/titles.ts';
import type { Project } from '#core/records/project.ts';
import type { Timer } from '#core/records/timer.ts';
import { projectChanges } from '../projectChanges.ts';

/** What a timer's note, as it reads now, changes on the timer. A project code in it (":APP ") moves the time there. */
export function noteChanges(
  timer: Pick<Timer, 'notes' | 'project_id' | 'task_id'>,
  note: string,
  projects: readonly Pick<Project, 'id' | 'name' | 'acronym' | 'client_name'>[],
): Partial<Timer> {
  if (note === timer.notes) return {};
  const { project, cleanedText } = extractProjectFromText(note, projects);
  // A code that stood there before moves nothing: it came with a commit's message, say.
  if (!project || project === extractProjectFromText(timer.notes, projects).project) return { notes: note };
  return { ...projectChanges({ id: project.id, client_id: null }, timer), notes: cleanedText };
}
