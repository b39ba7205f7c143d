import { dayReader } from '#core/lib/dayReader.ts';
import type { ParsedRow } from '#core/records/import.ts';
import { cellText } from '../review/cellText.ts';
import { hasLine, withProject } from './listProjects.ts';

export interface ListedTask {
  /** Its place in the file. */
  readonly id: number;
  /** As it is to be imported. */
  readonly task: ParsedRow;
  /** Its due date as the file has it, where that can't be read. The task has none then. */
  readonly unreadDue?: string;
}

/** The tasks of a file. Those that were read from the same lines as the projects belong to the project of their line. */
export function listTasks(tasks: readonly ParsedRow[], projects: readonly ParsedRow[]): readonly ListedTask[] {
  const byLine = new Map(projects.filter(hasLine).map((row) => [row.line, row]));
  const readDay = dayReader(tasks.map(dueText));
  return tasks.flatMap((row, id) => {
    if (!cellText(row['title']).trim()) return [];
    const { line, ...fields } = row;
    const ofLine = byLine.get(line);
    const { client_name, project_name } = ofLine ? withProject(ofLine) : {};
    const names = ofLine && { source_client_name: client_name, source_project_name: project_name };
    const task = { ...fields, ...names };
    const due = dueText(row);
    if (!due) return { id, task };
    const day = readDay(due);
    return { id, task: { ...task, due_date: day ?? null }, ...(!day && { unreadDue: due }) };
  });
}

const dueText = (task: ParsedRow) => cellText(task['due_date']).trim();
