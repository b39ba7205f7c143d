import type { Client } from './client.ts';
import type { CompanyUser } from './person.ts';
import type { Project } from './project.ts';
import { maybe, needed, neededId, neededNumber, neededText, Reader, record, wholeList } from './record.ts';
import type { Task } from './task.ts';

/** One person's plan: days "YYYY-MM-DD" to what they mean to work on, in their order. Always sent whole. */
export type DayPlan = Readonly<Record<string, readonly PlanEntry[]>>;

export interface PlanEntry {
  /** A task's id, "commitment_<id>" or "lead_<id>". */
  readonly id: string;
}

/** Goes back to the server whole: one that lacked a day, or an entry of it, would delete that there. */
// @__NO_SIDE_EFFECTS__
function wholeDays<Row>(row: Reader<Row>): Reader<Readonly<Record<string, readonly Row[]>>> {
  const rows = wholeList(row);
  return new Reader((sent, reportMissing, field) => {
    if (typeof sent !== 'object') return undefined;
    const days = Object.entries(sent ?? {}).map(([day, each]) => [day, rows.read(each, reportMissing, field)] as const);
    return days.some(([, read]) => !read) ? undefined : (Object.fromEntries(days) as Record<string, readonly Row[]>);
  });
}

export const dayPlan = wholeDays(record<PlanEntry>({ id: neededText }));

/** A planned stretch of a day, in minutes after midnight. */
export interface TimeBlock {
  /** Id of a plan entry; none for a free block. */
  readonly taskId: string | null;
  readonly label?: string;
  readonly startMin: number;
  readonly endMin: number;
}

/** The blocks of each day, "YYYY-MM-DD". */
export type DayBlocks = Readonly<Record<string, readonly TimeBlock[]>>;

export const dayBlocks = wholeDays(
  record<TimeBlock>({ taskId: maybe(neededText), startMin: neededNumber, endMin: neededNumber }),
);

/** A lead that the server put into the plan. */
export interface PlannedLead {
  readonly id: `lead_${number}`;
  readonly title: string;
  readonly who: string;
  readonly lead_id: number;
}

export const plannedLead = record<PlannedLead>({ id: neededId, title: '', who: '', lead_id: neededNumber });

/** Somebody else who planned the same entry. */
export interface PlannedByOther {
  readonly user: string;
  readonly date: string;
  readonly color: string;
}

export const plannedByOther = record<PlannedByOther>({ user: '', date: '', color: '' });

/** A promise that somebody wrote down. */
export interface Commitment {
  readonly id: number;
  /** Text with links to people, projects, clients, tasks and dates: "@[Priya Nair](1002)". */
  readonly description: string;
  readonly status: 'open' | 'done' | 'missed';
  /** "YYYY-MM-DD", or local time "YYYY-MM-DD HH:mm:ss". */
  readonly due_date: string | null;
  readonly made_by_company_user_id: number;
  readonly made_by: Pick<CompanyUser, 'id' | 'name'> | null;
  readonly made_to_company_user_id: number | null;
  readonly made_to: Pick<CompanyUser, 'id' | 'name' | 'color' | 'image_url'> | null;
  readonly project_id: string | null;
  readonly project: Pick<Project, 'id' | 'name' | 'acronym' | 'client_name' | 'client_color' | 'color'> | null;
  readonly client_id: string | null;
  readonly client: Pick<Client, 'id' | 'name'> | null;
  readonly task_id: string | null;
  readonly task: Pick<Task, 'id' | 'title'> | null;
  readonly updated_at: string;
}

/** Some answers name the people in the other way. */
interface OtherNames {
  readonly madeBy?: Commitment['made_by'];
  readonly madeTo?: Commitment['made_to'];
}

export const commitment = record<Commitment>(
  {
    id: neededNumber,
    description: '',
    status: needed,
    made_by_company_user_id: 0,
    updated_at: '',
  },
  ({ madeBy, madeTo }: Partial<Commitment> & OtherNames) => ({
    ...(madeBy && { made_by: madeBy }),
    ...(madeTo && { made_to: madeTo }),
  }),
);
