import { importSourceName } from '#core/lib/importSourceName.ts';
import type { ParsedRow } from '#core/records/import.ts';
import { cellText } from '../review/cellText.ts';

interface ListedProject {
  /** What it is made of: one line of the file, or all that name it. */
  readonly lines: string;
  /** As it was read. */
  readonly project: ParsedRow;
}

/** The projects of a file, as they are looked over: once each, also where every line of a task names its project. */
export function listProjects(rows: readonly ParsedRow[]): readonly ListedProject[] {
  if (!rows.some(hasLine)) return rows.map((project, at) => ({ lines: String(at), project }));
  const groups = new Map<unknown, ParsedRow[]>();
  for (const row of rows.map(withProject)) {
    if (!row['project_name']) continue;
    const group = groups.get(row['source_name']);
    if (group) group.push(row);
    else groups.set(row['source_name'], [row]);
  }
  return [...groups.values()].map((group) => {
    const { line: _, ...project } = group[0]!;
    const assignees = group.flatMap((row) => row.assignees ?? []);
    return { lines: group.map(({ line }) => line).join(), project: { ...project, assignees } };
  });
}

export const hasLine = ({ line }: ParsedRow) => typeof line === 'number';

/** With the project that the line names. Without a client, it is its own. */
export function withProject(row: ParsedRow): ParsedRow {
  const project = cellText(row['project_name']).trim();
  const client = cellText(row['client_name']).trim() || project;
  return { ...row, client_name: client, project_name: project, source_name: importSourceName(client, project) };
}
