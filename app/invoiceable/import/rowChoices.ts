import { changeRows, type Review, type ReviewRow } from '#components/imports/review/reviewRows.ts';
import type { ImportRow } from './importRow.ts';

type TimerReview = Review<ImportRow>;
type Row = Pick<ReviewRow<ImportRow>, 'id' | 'data'>;
export type RawName = 'rawUser' | 'rawProject';

/** What rows of one name have in common; empty for those without a name. */
export const nameKey = (raw: string | null): string => raw?.trim().toLowerCase() ?? '';

/** The rows that a choice in one of them is for: all of the same name, else that row alone. */
function sharing(field: RawName, { id, data }: Row): (row: Row) => boolean {
  const key = nameKey(data[field]);
  return key ? (row) => nameKey(row.data[field]) === key : (row) => row.id === id;
}

export function chooseUser(review: TimerReview, row: Row, user: ImportRow['matchedUser']): TimerReview {
  const changes = { matchedUser: user, userConfidence: user ? 1 : 0 };
  return changeRows(review, sharing('rawUser', row), () => changes);
}

/** Another project has other tasks. Back at the one that it had, a row has its task again: chosen by hand, or as read. */
export function chooseProject(review: TimerReview, row: Row, project: ImportRow['matchedProject']): TimerReview {
  const changes = { matchedProject: project, projectConfidence: project ? 1 : 0 };
  const noTask = { matchedTask: null, taskConfidence: 0 };
  return changeRows(review, sharing('rawProject', row), ({ read, data: { chosenTask } }) => {
    if (project && chosenTask?.project === project.id) {
      return { ...changes, matchedTask: chosenTask.task, taskConfidence: chosenTask.task ? 1 : 0 };
    }
    if (!project || read.matchedProject?.id !== project.id) return { ...changes, ...noTask };
    return { ...changes, matchedTask: read.matchedTask, taskConfidence: read.taskConfidence };
  });
}

export function chooseTask(review: TimerReview, row: Row, task: ImportRow['matchedTask']): TimerReview {
  const changes = { matchedTask: task, taskConfidence: task ? 1 : 0 };
  return changeRows(
    review,
    ({ id }) => id === row.id,
    ({ data: { matchedProject } }) =>
      matchedProject ? { ...changes, chosenTask: { project: matchedProject.id, task } } : changes,
  );
}

/** Names in the order in which they first appear, each with its first row. */
export function listNames(rows: readonly ReviewRow<ImportRow>[], field: RawName): readonly NameEntry[] {
  const entries = new Map<string, { row: ReviewRow<ImportRow>; count: number }>();
  for (const row of rows) {
    const key = nameKey(row.data[field]);
    const entry = entries.get(key);
    if (entry) entry.count++;
    else if (key) entries.set(key, { row, count: 1 });
  }
  return [...entries].map(([key, { row, count }]) => ({ id: key, rawName: row.data[field]!, row, count }));
}

interface NameEntry {
  readonly id: string;
  readonly rawName: string;
  readonly row: ReviewRow<ImportRow>;
  readonly count: number;
}

const CONFIDENCES = { User: 'userConfidence', Project: 'projectConfidence', Task: 'taskConfidence' } as const;

/**
 * Lays the choices of a former review over a row that was read anew. A choice stays while the file has the same name
 * there, and a task while its project does.
 */
export function keepChoices(read: ImportRow, former: ReviewRow<ImportRow>): ImportRow {
  const { read: then, data: chosen } = former;
  const isKept = (what: 'User' | 'Project' | 'Task') => {
    const [raw, match] = [`raw${what}`, `matched${what}`] as const;
    const confidence = CONFIDENCES[what]; // to choose what was unsure confirms it
    const isChosen = chosen[match]?.id !== then[match]?.id || chosen[confidence] !== then[confidence];
    return isChosen && nameKey(then[raw]) === nameKey(read[raw]);
  };
  const user = isKept('User') && {
    matchedUser: chosen.matchedUser,
    userConfidence: chosen.userConfidence,
  };
  const project = isKept('Project') && {
    matchedProject: chosen.matchedProject,
    projectConfidence: chosen.projectConfidence,
    ...(chosen.matchedProject?.id !== read.matchedProject?.id && { matchedTask: null, taskConfidence: 0 }),
  };
  const kept = { ...read, ...user, ...project, isWantedAgain: chosen.isWantedAgain };
  if (!isKept('Task') || chosen.matchedProject?.id !== kept.matchedProject?.id) return kept;
  const { matchedTask, taskConfidence, chosenTask } = chosen;
  return { ...kept, matchedTask, taskConfidence, chosenTask };
}
