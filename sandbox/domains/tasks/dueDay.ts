import type { TaskRow } from './taskRecords.ts';

/** How a task says that it has no due date. */
export const NO_DATE = '0000-00-00 00:00:00';

/** The day, "YYYY-MM-DD", on which a task is due. */
export const dueDay = ({ due_date }: Pick<TaskRow, 'due_date'>) =>
  due_date && due_date !== NO_DATE ? due_date.slice(0, 10) : undefined;
