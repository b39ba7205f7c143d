import { type DragEvent, useContext, useRef, useState } from 'react';
import { counted } from '#core/lib/counted.ts';
import { containsFiles } from '#core/lib/files.ts';
import { plainAmount } from '#core/lib/money.ts';
import { sameId } from '#core/lib/sameId.ts';
import { extractDate } from '#core/lib/titles.ts';
import type { RoomId } from '#core/records/chat.ts';
import type { Project } from '#core/records/project.ts';
import { StoreContext, useSelect } from '#core/store/useAppContext.ts';
import { type Created, listNewTask } from '#core/tasks/listNewTask.ts';
import { statusOfNewTask } from '#core/tasks/statusOfNewTask.ts';
import { FormDialog } from '#ui/dialogs/FormDialog.tsx';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { useWrittenRooms } from '../../chat/composer/useWrittenRooms.ts';
import { sendInTurn } from '../../chat/conversation/sendInTurn.ts';
import { findRoom } from '../../chat/panel/roomChoice.ts';
import { chooseFile } from '../../files/upload/chosenFile.ts';
import { describeUnstored } from '../../files/upload/describeUnstored.ts';
import { DropLayer } from '../../files/upload/DropLayer.tsx';
import { droppedFiles } from '../../files/upload/droppedFiles.ts';
import { useFormFiles } from '../../files/upload/useFormFiles.ts';
import { whenStored } from '../../files/upload/whenStored.ts';
import { findAmountErrors } from '../open/amountErrors.ts';
import { toastLeftOut } from './leftOutTasks.ts';
import { NewTaskFields } from './NewTaskFields.tsx';
import { NewTaskMessages } from './NewTaskMessages.tsx';
import { inRooms } from './newTaskRooms.ts';
import { useNewTaskForm } from './useNewTaskForm.ts';
import { useNewTaskRooms } from './useNewTaskRooms.ts';
import { useOfferedTags } from './useOfferedTags.ts';

interface NewTaskModalProps {
  readonly isOpen: boolean;
  readonly onClose: () => void;
  readonly preselectedProject?: Project | undefined;
  /** It is written in the person's own list: theirs unless somebody else is named. */
  readonly isForMe?: boolean;
  readonly onCreated?: (created: Created) => void;
}

/** The whole form for one task. What is to be said about it is written at once, and sent when there is the task. */
export default function NewTaskModal({ isOpen, ...props }: NewTaskModalProps) {
  return (
    <FadeOut isOpen={isOpen} ms={500}>
      <Form {...props} />
    </FadeOut>
  );
}

/** It fills the screen there, and two buttons share the foot. */
const ON_PHONES =
  'max-md:h-dvh max-md:w-full max-md:rounded-none max-md:[&_.tlm-dialog-foot]:px-3 max-md:[&_.tlm-dialog-foot>.tlm-btn]:flex-1';

function Form({ onClose, preselectedProject, isForMe = false, onCreated }: Omit<NewTaskModalProps, 'isOpen'>) {
  const store = useContext(StoreContext)!;
  const { form, change, isChanged, draft, create, end } = useNewTaskForm(preselectedProject?.id, isForMe);
  const project = useSelect('projects', (all) => all.find(({ id }) => sameId(id, form.project_id)));
  const tags = useOfferedTags(project);
  const { files, setFiles, lost } = useFormFiles(form, change);
  const [pane, setPane] = useState<'task' | 'messages'>('task');
  const [isDraggedOver, setIsDraggedOver] = useState(false);
  const titleField = useRef<HTMLElement>(null);
  const rooms = useNewTaskRooms(form);
  const writtenRooms = useWrittenRooms('task', form.id);
  const [askedRoom, setAskedRoom] = useState<RoomId>();
  const { messages } = form;
  const now = useSteadyCallback(() => ({ detail: form.detail, files }));

  const save = async () => {
    const { newTitle, date } = extractDate(form.title);
    if (!newTitle.trim()) return { errors: { title: 'Title field is required.' } };
    const { project_id } = form;
    if (!project_id) return { errors: { project_id: 'Please select a Project.' } };
    const errors = findAmountErrors(form);
    if (errors) return { errors };
    if (form.isWriting) {
      const [begun] = writtenRooms;
      setAskedRoom(begun);
      setPane('messages');
      const isOpen = begun === undefined || findRoom(rooms, begun);
      const steps = isOpen
        ? 'Press Enter there to send it along, or delete it.'
        : 'Copy it if you need it, and delete it.';
      return { message: `You have begun a message. ${steps}` };
    }
    const stored = await whenStored(now, setFiles);
    if (!stored) {
      const late = "Image upload didn't finish — give it a moment and save again.";
      return { message: describeUnstored(now().files, late) };
    }

    const { answer } = await create({
      id: form.id,
      title: newTitle.trim(),
      project_id,
      project_contract_id: form.project_contract_id,
      priority: form.priority,
      tags: project ? form.tags.filter((id) => tags.some((tag) => tag.id === id)) : form.tags, // those that are shown
      due_date: date ?? form.due_date,
      users: form.assigned,
      attachments: stored.attachments,
      estimate: form.estimate,
      fixed_price: plainAmount(form.fixed_price) || null,
      ...(form.worker_fixed_payout && { worker_fixed_payout: plainAmount(form.worker_fixed_payout) }),
      note: form.note,
      detail: stored.detail,
      owner: form.owner,
      status: form.status || statusOfNewTask(store, project_id),
    });
    if (!answer.success) return answer;

    const created = { task: answer.task, task_users: answer.task_users };
    listNewTask(store, created);
    void sendInTurn(store, 'task', form.id, inRooms(messages, rooms));
    end(); // not earlier: the messages are kept elsewhere from now on
    const opens = messages.length > 0;
    if (opens || !toastLeftOut(store, created)) toastSuccess('Task created');
    onClose();
    onCreated?.(created);
    if (opens) store.openView('task', form.id, 'standalone');
  };

  const takeDrop = (event: DragEvent) => {
    event.preventDefault();
    setIsDraggedOver(false);
    const dropped = droppedFiles(event).map(chooseFile);
    setFiles((before) => [...before, ...dropped]);
  };
  const count = messages.length;
  return (
    <FormDialog
      title="New Task"
      className={`h-[calc(100dvh-80px)] max-h-none w-[min(1100px,calc(100vw-40px))] max-w-none ${ON_PHONES}`}
      bodyClassName="flex min-h-0 flex-1 flex-col"
      isChanged={isChanged}
      draft={draft}
      onClose={onClose}
      initialFocus={titleField}
      cancelLabel="Close"
      save={save}
      saveLabel={count > 0 ? `Create & Send ${counted(count, 'msg')}` : 'Create'}
      failureText="Failed to create a new task"
    >
      <div role="tablist" aria-label="New task" className="tlm-tabs gap-0 md:hidden">
        {(['task', 'messages'] as const).map((name) => (
          <button
            key={name}
            type="button"
            role="tab"
            className="tlm-tab flex-1 justify-center"
            aria-selected={pane === name}
            onClick={() => setPane(name)}
          >
            {name === 'task' ? 'Task' : count > 0 ? `Messages (${count})` : 'Messages'}
          </button>
        ))}
      </div>
      <div className="flex min-h-0 flex-1">
        <div
          role="presentation"
          className={`relative flex w-1/2 max-md:w-full ${pane === 'task' ? '' : 'max-md:hidden'}`}
          onDragEnterCapture={(event) => {
            if (!containsFiles(event)) return;
            event.preventDefault();
            event.stopPropagation(); // the fields below take files as well
            setIsDraggedOver(true);
          }}
        >
          <div className="tlm-scrollbar flex min-w-0 flex-1 flex-col gap-4 overflow-y-auto px-6 py-5 max-md:px-3 max-md:py-4 [&_.tlm-form-input]:px-3.5 [&_.tlm-form-input]:py-[9px]">
            <NewTaskFields {...{ form, change, files, setFiles, lost, titleField }} />
          </div>
          {isDraggedOver && <DropLayer onLeave={() => setIsDraggedOver(false)} onDrop={takeDrop} />}
        </div>
        <section
          aria-label="Messages"
          className={`flex w-1/2 min-w-0 flex-col border-l border-line max-md:w-full max-md:border-0 ${pane === 'messages' ? '' : 'max-md:hidden'}`}
        >
          <NewTaskMessages form={form} change={change} rooms={rooms} asked={askedRoom} />
        </section>
      </div>
    </FormDialog>
  );
}
