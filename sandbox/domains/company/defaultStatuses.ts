import type { StatusRow } from '#core/records/task.ts';

type Bucket = StatusRow['bucket'];

const status = (value: string, title: string, color: string, bucket: Bucket, stage: Partial<StatusRow> = {}) => ({
  value,
  title,
  color,
  visible: true,
  bucket,
  parent_value: null,
  next_action: null,
  responsibility: null,
  confirm_trigger: null,
  ...stage,
});

/** The workflow with which every company starts. */
export const DEFAULT_STATUSES: readonly StatusRow[] = [
  status('open', 'TODO', '#29df29', 'planning'),
  status('need-estimate', 'Needs Estimate', '#FFA500', 'planning'),
  status('estimated', 'Estimated', '#FFD700', 'planning'),
  status('turned-in', 'Turned-In', '#00BFFF', 'review', {
    parent_value: 'done',
    next_action: 'Review the work',
    responsibility: 'owner',
    confirm_trigger: 'human_approval',
  }),
  status('reopened', 'Reopened', '#FF6347', 'doing'),
  status('in-progress', 'In Progress', '#FFA500', 'doing'),
  status('reviewed', 'Reviewed', '#1E90FF', 'review'),
  status('completed', 'Completed', '#32CD32', 'done'),
  status('published', 'Published', '#1E90FF', 'done'),
  status('staging', 'On Staging', '#FFDAB9', 'review', {
    parent_value: 'done',
    next_action: 'Check it on staging',
    responsibility: 'client',
    confirm_trigger: 'manual',
  }),
  status('hold', 'On Hold', '#FF6347', null),
  status('need-info', 'Need Info', '#FFA07A', 'doing', {
    parent_value: 'active',
    next_action: 'Answer the question',
    responsibility: 'client',
  }),
  status('closed', 'Closed', '#A9A9A9', 'done'),
].map((row, order) => ({ ...row, order }));
