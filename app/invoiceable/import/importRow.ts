import type { Cells } from '#components/imports/review/reviewRows.ts';
import type { CompanyUser } from '#core/records/person.ts';
import type { Project } from '#core/records/project.ts';
import type { Task } from '#core/records/task.ts';

/** A row of a file of worked time: what stands there, what was read of it, and whom and what it names. */
export interface ImportRow extends Cells {
  readonly rawDate: string | null;
  /** "YYYY-MM-DD"; null when it can't be told. */
  readonly parsedDate: string | null;
  readonly rawUser: string | null;
  readonly matchedUser: CompanyUser | null;
  /** 0 to 1, as the other two. 0.5 is the first of several that fit equally well, such as two people of one name; 0.6 fits in part. */
  readonly userConfidence: number;
  readonly rawProject: string | null;
  readonly matchedProject: Project | null;
  readonly projectConfidence: number;
  readonly rawTask: string | null;
  readonly matchedTask: Pick<Task, 'id' | 'title'> | null;
  readonly taskConfidence: number;
  /** What somebody chose for a project's row, should they come back from another project. */
  readonly chosenTask?: { readonly project: Project['id']; readonly task: ImportRow['matchedTask'] } | undefined;
  readonly hours: number;
  readonly notes: string;
  /** Dollars an hour. */
  readonly clientRate: number | null;
  readonly userRate: number | null;
  readonly isBillable: boolean;
  /** Times of the day, "HH:mm". */
  readonly parsedStart: string | null;
  readonly parsedEnd: string | null;
  readonly rawStartTime: string | null;
  /** What else is unclear, in a few words each, such as "Unclear client rate". It doesn't hold the row up. */
  readonly unclear: readonly string[];
  /** Somebody wants it though the company has such time already. */
  readonly isWantedAgain: boolean;
}

export type TaskChoices = ReadonlyMap<Project['id'], readonly Pick<Task, 'id' | 'title'>[]>;
