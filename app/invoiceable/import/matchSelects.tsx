/*
 * Draws the selects with which somebody corrects the user, project and task of a row. Each
 * function takes what its select needs and gives back one that draws it for a row. A choice goes
 * through `change` and one of the row choices, while tasks are asked for by project through
 * `fetchTasks`.
 */
import type { ReactNode } from 'react';
import type { Review, ReviewRow } from '#components/imports/review/reviewRows.ts';
import { distinctName, hasNamesake } from '#core/projects/distinctName.ts';
import type { CompanyUser } from '#core/records/person.ts';
import type { Project } from '#core/records/project.ts';
import type { ImportRow, TaskChoices } from './importRow.ts';
import { MatchSelect } from './MatchSelect.tsx';
import { chooseProject, chooseTask, chooseUser, nameKey } from './rowChoices.ts';

type Row = ReviewRow<ImportRow>;
type DrawSelect = (row: Row, label: string) => ReactNode;

interface Choices {
  readonly users: readonly CompanyUser[];
  readonly projects: readonly Project[];
  readonly projectTasks: TaskChoices;
  /**
   * Takes a function from the review as it is now to the next one, so that a choice doesn't write
   * back the review from when the select was drawn.
   */
  readonly change: (change: (now: Review<ImportRow>) => Review<ImportRow>) => void;
  readonly fetchTasks: (project: Project | null) => void;
}

/**
 * Shared, so that a row whose project has no list yet gets the same array on every draw and not a
 * new one.
 */
const NO_TASKS: readonly never[] = [];

/** What chooses whom and what a row names. */
export const userSelect =
  ({ users, change }: Pick<Choices, 'users' | 'change'>): DrawSelect =>
  (row, label) => (
    <MatchSelect
      name="matchedUser"
      label={label}
      none="-- No match --"
      options={users}
      textOf={(user) => (hasNamesake(user, users) ? `${user.name} (${user.email})` : user.name)}
      chosen={row.data.matchedUser}
      confidence={row.data.userConfidence}
      onChoose={(user) => change((now) => chooseUser(now, row, user))}
    />
  );

/**
 * A user is required, so that select shows its confidence as it is. Here `confidenceOf` gives
 * undefined instead of 0 where nothing is matched and the file names no project.
 */
export const projectSelect =
  ({ projects, change, fetchTasks }: Pick<Choices, 'projects' | 'change' | 'fetchTasks'>): DrawSelect =>
  (row, label) => (
    <MatchSelect
      name="matchedProject"
      label={label}
      none="-- No project --"
      options={projects}
      textOf={(project) => distinctName(project, projects)}
      chosen={row.data.matchedProject}
      confidence={confidenceOf(row.data.matchedProject, row.data.projectConfidence, row.data.rawProject)}
      onChoose={(project) => {
        change((now) => chooseProject(now, row, project));
        fetchTasks(project);
      }}
    />
  );

/**
 * Offers only the tasks of the row's matched project. `onUse` asks for them because a project that
 * was matched from the file has not gone through `onChoose` of the project select.
 */
export const taskSelect =
  ({ projectTasks, change, fetchTasks }: Pick<Choices, 'projectTasks' | 'change' | 'fetchTasks'>): DrawSelect =>
  (row, label) => (
    <MatchSelect
      name="matchedTask"
      label={label}
      none="-- No task --"
      options={projectTasks.get(row.data.matchedProject?.id ?? '') ?? NO_TASKS}
      textOf={({ title }) => title}
      chosen={row.data.matchedTask}
      confidence={confidenceOf(row.data.matchedTask, row.data.taskConfidence, row.data.rawTask)}
      onChoose={(task) => change((now) => chooseTask(now, row, task))}
      onUse={() => fetchTasks(row.data.matchedProject)}
    />
  );

/** Time needs no project and no task: where the file names none, nothing is wrong. */
const confidenceOf = (match: object | null, confidence: number, raw: string | null) =>
  match || nameKey(raw) ? confidence : undefined;
