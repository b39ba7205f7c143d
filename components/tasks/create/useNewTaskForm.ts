import { useEffect, useEffectEvent, useState, useSyncExternalStore } from 'react';
import { keptAsText } from '#core/api/createOnce.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import { makeUuid } from '#core/lib/makeUuid.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { RoomId } from '#core/records/chat.ts';
import { createTaskOnce } from '#core/tasks/createTaskOnce.ts';
import { useFormDraft } from '#ui/forms/useFormDraft.ts';
import { useChatViewer } from '../../chat/chatViewer.ts';
import { moveDraft } from '../../chat/composer/takeOverDraft.ts';
import {
  draftPlace,
  draftPlaces,
  forgetDraft,
  isBegun,
  subscribeToDrafts,
} from '../../chat/composer/useMessageDraft.ts';
import { takePlaceOf, useFirstPeople } from './firstPeople.ts';
import { blankTask, NEW_TASK_PARTS, type NewTaskForm } from './newTaskForm.ts';

/** The room of every client without a company, so that what is written to one must not stay there for the next one. */
const CLIENT = 'client';
const withoutClient = (messages: NewTaskForm['messages'], own: RoomId) =>
  messages.map((message) => (message.room === CLIENT ? { ...message, room: own } : message));

/** All that is written about a task that doesn't exist yet. It outlives the page, with the id that the task will have. */
export function useNewTaskForm(projectId: string | undefined, isForMe = false) {
  const [blank] = useState(() => blankTask(projectId));
  const [newId, setNewId] = useState(makeUuid);
  const [written, changeWritten, draft] = useFormDraft('New Task', blank, { parts: NEW_TASK_PARTS, isNew: true });
  const first = useFirstPeople(isForMe);
  const form: NewTaskForm = { ...written, id: written.id || newId, assigned: written.assigned ?? first };
  const { companyId = 0, isGuest } = useChatViewer();
  const change = ({ assigned, ...others }: Partial<NewTaskForm>) => {
    const people = assigned && !written.assigned ? takePlaceOf(first, assigned) : assigned;
    const changes = { ...others, ...(people && { assigned: people }) };
    const { project_id: project = form.project_id } = changes;
    const isForOthers = !isGuest && !sameId(project, form.project_id);
    if (!isForOthers) return changeWritten({ id: form.id, ...changes });
    changeWritten({ id: form.id, messages: withoutClient(form.messages, companyId), ...changes });
    moveDraft(draftPlace('task', form.id, CLIENT), draftPlace('task', form.id, companyId));
  };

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
