import type { Project } from '#core/records/project.ts';

type Coded = Pick<Project, 'name' | 'acronym'>;

/** What is being typed to move a timer. */
export interface NoteToken<P> {
  /** Where it begins in the note, and where it ends: at the caret. */
  readonly start: number;
  readonly end: number;
  readonly query: string;
  /** Whose tasks are sought; none while a project is. */
  readonly project?: P;
}

const TASK = /(?<=^|\s)([a-z][a-z\d-]{0,7}):[^\S\n]*(\S*)$/i;
const PROJECT = /(?<!\S):([\p{L}\p{N}-]*)$/u;

/** Looks before the caret for the code of a project with some words of a task ("KES: map"), else for ":kes". */
export function findNoteToken<P extends Coded>(text: string, projects: readonly P[]): NoteToken<P> | undefined {
  const end = text.length;
  const task = TASK.exec(text);
  if (task) {
    const code = task[1]!.toUpperCase();
    const project = projects.find(
      ({ acronym, name }) => acronym?.toUpperCase() === code || name.toUpperCase().startsWith(code),
    );
    return project && { start: task.index, end, query: task[2]!, project };
  }
  const sought = PROJECT.exec(text);
  return sought ? { start: sought.index, end, query: sought[1]! } : undefined;
}

/** The note without the token, and where the caret stands then. */
export function cutNoteToken(text: string, { start, end }: Pick<NoteToken<unknown>, 'start' | 'end'>) {
  const before = text.slice(0, start).trimEnd();
  const after = text.slice(end);
  const gap = before && /^\S/.test(after) ? ' ' : '';
  return { text: before + gap + after, caret: before.length };
}
