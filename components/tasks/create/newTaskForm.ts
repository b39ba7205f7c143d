import { stripHtmlTags } from '#core/lib/html.ts';
import type { Attachment } from '#core/records/attachment.ts';
import { type TaskData, toTaskData } from '../open/taskData.ts';
import type { QueuedMessage } from './useQueuedMessages.ts';

/** What is written into the New Task dialog; the id is the one that the task will have. */
export interface NewTaskForm extends TaskData {
  readonly assigned: readonly number[];
  /** Those that are stored already. */
  readonly files: readonly Attachment[];
  readonly messages: readonly QueuedMessage[];
}

export const blankTask = (id: string, projectId = ''): NewTaskForm => ({
  ...toTaskData({ id, project_id: projectId, priority: 'regular' }),
  assigned: [],
  files: [],
  messages: [],
});

/** All of it is one thing: a restored id goes with the words that were sent under it. */
export const NEW_TASK_PARTS = [
  {
    label: 'Task',
    fields: Object.keys(blankTask('')) as (keyof NewTaskForm)[],
    words: ({ title, note, detail, messages }: NewTaskForm) =>
      [title, note, stripHtmlTags(detail), ...messages.map(({ text }) => text)]
        .map((text) => text.trim())
        .filter(Boolean)
        .join(', '),
  },
];
