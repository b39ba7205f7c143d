import type { TaskForm } from '#core/records/taskForm.ts';
import type { TaskData } from '../open/taskData.ts';
import type { EditedTask } from './SavedField.tsx';

/** Saves a choice of a task that exists, which shows it at once; one that is still being written only takes it over. */
export function chooseField<Field extends 'project_contract_id' | 'worker_payout_approved'>(
  { setTaskData, onAutoUpdate }: Omit<EditedTask, 'saved'>,
  field: Field,
  value: TaskData[Field] & TaskForm[Field],
): void {
  if (onAutoUpdate) void onAutoUpdate(field, value);
  else setTaskData({ [field]: value });
}
