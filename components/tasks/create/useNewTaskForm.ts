import { useEffect, useEffectEvent, useState, useSyncExternalStore } from 'react';
import { keptAsText } from '#core/api/createOnce.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import { makeUuid } from '#core/lib/makeUuid.ts';
import { createTaskOnce } from '#core/tasks/createTaskOnce.ts';
import { useFormDraft } from '#ui/forms/useFormDraft.ts';
import { draftPlaces, forgetDraft, isBegun, subscribeToDrafts } from '../../chat/composer/useMessageDraft.ts';
import { blankTask, NEW_TASK_PARTS, type NewTaskForm } from './newTaskForm.ts';

/** All that is written about a task that doesn't exist yet. It outlives the page, with the id that the task will have. */
export function useNewTaskForm(projectId: string | undefined) {
  const [blank] = useState(() => blankTask(projectId));
  const [newId, setNewId] = useState(makeUuid);
  const [written, changeWritten, draft] = useFormDraft('New Task', blank, { parts: NEW_TASK_PARTS, isNew: true });
  const form = { ...written, id: written.id || newId };
  const change = (changes: Partial<NewTaskForm>) => changeWritten({ id: form.id, ...changes });

  const isWriting = useSyncExternalStore(subscribeToDrafts, () => draftPlaces('task', form.id).some(isBegun));
  const forgetMessages = () => draftPlaces('task', form.id).forEach(forgetDraft);
  const noteWriting = useEffectEvent(() => {
    if (isWriting !== written.isWriting) change({ isWriting });
  });
  useEffect(() => noteWriting(), [isWriting]);

  return {
    form,
    change,
    isChanged: !isEqualObject({ ...written, id: '' }, blank),
    create: createTaskOnce(keptAsText(draft.sent)),
    /** Once there is the task. */
    end: draft.forget,
    draft: {
      ...draft,
      forget() {
        draft.forget();
        forgetMessages();
      },
      beginAnew() {
        forgetMessages();
        setNewId(makeUuid()); // there may be a task with the other one
        draft.beginAnew();
      },
    },
  };
}
