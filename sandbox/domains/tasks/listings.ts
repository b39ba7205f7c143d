import type { Call } from '../../call.ts';
import type { Records } from '../../records.ts';
import type { TaskRow } from './taskRecords.ts';

/** Whether the team can take a task now. */
export const isListed = (task: TaskRow, { jobClaims }: Pick<Records, 'jobClaims'>) =>
  task.status === 'available' && !task.parent_task_id && !jobClaims.some((claim) => claim.task_id === task.id);

/** Whether the person who asks has hidden a listing. */
export const isDismissed = ({ id }: TaskRow, { records, me }: Pick<Call, 'records' | 'me'>) =>
  records.jobDismissals.some((row) => row.task_id === id && row.company_user_id === me.id);
