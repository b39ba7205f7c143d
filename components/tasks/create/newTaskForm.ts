import { plainTextOf } from '#core/chat/plainTextOf.ts';
import { stripHtmlTags } from '#core/lib/html.ts';
import { type FormFiles, NO_FILES } from '../../files/upload/useFormFiles.ts';
import { type TaskData, toTaskData } from '../open/taskData.ts';
import type { QueuedMessage } from './useQueuedMessages.ts';

/** What is written into the New Task dialog. */
interface WrittenTask extends TaskData, FormFiles {
  /** None while nobody is named. */
  readonly assigned: readonly number[] | undefined;
  readonly messages: readonly QueuedMessage[];
  /** A message is begun, which the composer keeps by the task's id. */
  readonly isWriting: boolean;
}

/** The same with those who are on it as it stands. */
export interface NewTaskForm extends WrittenTask {
  readonly assigned: readonly number[];
}

/** It has no id before something is written: what comes back after a crash brings the one that it had. */
export const blankTask = (projectId = ''): WrittenTask => ({
  ...toTaskData({ id: '', project_id: projectId, priority: 'regular' }),
  ...NO_FILES,
  assigned: undefined,
  messages: [],
  isWriting: false,
});

/** One part, so that a draft comes back whole: by its id we find out whether the server already has the task. */
export const NEW_TASK_PARTS = [
  {
    label: 'Task',
    fields: Object.keys(blankTask()) as (keyof WrittenTask)[],
    words: ({ title, note, detail, messages }: WrittenTask) =>
      [title, note, stripHtmlTags(detail), ...messages.map(({ text }) => plainTextOf({ message: text }))]
        .map((text) => text.trim())
        .filter(Boolean)
        .join(', '),
  },
];
