import { useContext } from 'react';
import { makeUuid } from '#core/lib/makeUuid.ts';
import type { NewTask } from '#core/records/taskForm.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { createTaskOnce } from '#core/tasks/createTaskOnce.ts';
import { type Created, listNewTask } from '#core/tasks/listNewTask.ts';
import { statusOfNewTask } from '#core/tasks/statusOfNewTask.ts';
import { toastError } from '#ui/toasts/toasts.ts';
import type { ChosenFile } from '../../files/upload/chosenFile.ts';
import { storeAll } from '../../files/upload/storing.ts';
import { toastLeftOut } from './leftOutTasks.ts';

/** Makes one task of each file, one after the other. Gives the files back of which none could be made. */
export function useImageTasks(onCreated: (() => void) | undefined) {
  const store = useContext(StoreContext)!;
  return async (
    files: readonly ChosenFile[],
    projectId: string,
    tags: readonly number[],
    users: readonly number[],
  ): Promise<readonly ChosenFile[]> => {
    const left: ChosenFile[] = [];
    const created: Created[] = [];
    for (const file of files) {
      const attachments = await storeAll([file]);
      const creation =
        attachments &&
        (await createTwice({
          id: makeUuid(),
          title: '',
          project_id: projectId,
          priority: 'regular',
          status: statusOfNewTask(store, projectId),
          tags,
          due_date: '',
          users,
          attachments,
        }));
      if (creation?.outcome !== 'done') {
        left.push(file);
        continue;
      }
      listNewTask(store, creation.answer);
      created.push(creation.answer);
      onCreated?.();
    }
    toastLeftOut(store, ...created);
    if (left.length > 0) {
      const which =
        left.length === files.length ? 'No task' : `Only ${files.length - left.length} of ${files.length} tasks`;
      toastError(`${which} could be created. The other files are attached to the new task below.`);
    }
    return left;
  };
}

/** Without an answer it asks once more, so that a task which is there isn't made again from the file that is given back. */
async function createTwice(task: NewTask) {
  const create = createTaskOnce();
  const creation = await create(task);
  return creation.outcome === 'unknown' ? create(task) : creation;
}
