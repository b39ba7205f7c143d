import { useContext, useMemo, useRef, useState } from 'react';
import { isEqualObject } from '#core/lib/equality.ts';
import { makeUuid } from '#core/lib/makeUuid.ts';
import { sameId } from '#core/lib/sameId.ts';
import { extractDate, extractProjectFromText } from '#core/lib/titles.ts';
import type { Project } from '#core/records/project.ts';
import type { Task, TaskUser } from '#core/records/task.ts';
import type { NewTask } from '#core/records/taskForm.ts';
import { addMissing } from '#core/store/lists.ts';
import { StoreContext, useSelect } from '#core/store/useAppContext.ts';
import { createTaskOnce } from '#core/tasks/createTaskOnce.ts';
import { FormDialog } from '#ui/dialogs/FormDialog.tsx';
import { useFormDraft } from '#ui/forms/useFormDraft.ts';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { sendInTurn } from '../../chat/conversation/sendInTurn.ts';
import { chooseFile, isChosen, type ListedFile } from '../../files/upload/chosenFile.ts';
import { storeAll } from '../../files/upload/storing.ts';
import { useFileDrop } from '../../files/upload/useFileDrop.ts';
import { NewTaskFields } from './NewTaskFields.tsx';
import { blankTask, NEW_TASK_PARTS } from './newTaskForm.ts';
import { NewTaskMessages } from './NewTaskMessages.tsx';

interface NewTaskModalProps {
  readonly isOpen: boolean;
  readonly onClose: () => void;
  readonly preselectedProject?: Project;
  readonly onCreated?: (created: { readonly task: Task; readonly task_users: readonly TaskUser[] }) => void;
}

/** The whole form for one task. What is to be said about it is written at once, and sent when there is the task. */
export default function NewTaskModal({ isOpen, ...props }: NewTaskModalProps) {
  return (
    <FadeOut isOpen={isOpen} ms={500}>
      <Form {...props} />
    </FadeOut>
  );
}

/** Milliseconds that files have to be stored in once somebody wants to create the task. */
const PATIENCE_MS = 15_000;

function Form({ onClose, preselectedProject, onCreated }: Omit<NewTaskModalProps, 'isOpen'>) {
  const store = useContext(StoreContext)!;
  const projects = useSelect('projects', (all) => all);
  const zone = useSelect('userData', (data) => data?.companyUser.timezone);
  const [blank] = useState(() => blankTask(makeUuid(), preselectedProject?.id));
  const [form, change, draft] = useFormDraft('New Task', blank, { parts: NEW_TASK_PARTS });
  /** Files of this machine that are not stored yet. */
  const [pending, setPending] = useState<readonly ListedFile[]>([]);
  const [pane, setPane] = useState<'task' | 'messages'>('task');
  const { messages } = form;
  const titleField = useRef<HTMLElement>(null);
  const files = useMemo(() => [...form.files, ...pending], [form.files, pending]);
  const setFiles = (changeFiles: (files: readonly ListedFile[]) => readonly ListedFile[]) => {
    const next = changeFiles(files);
    change({ files: next.filter((file) => !isChosen(file)) });
    setPending(next.filter(isChosen));
  };

  const create = async () => {
    const { newTitle, date } = extractDate(form.title, zone);
    if (!newTitle.trim()) return { errors: { title: 'Title field is required.' } };
    const { project, cleanedText } = extractProjectFromText(newTitle, projects);
    const project_id = project?.id ?? form.project_id;
    if (!project_id) return { errors: { project_id: 'Please select a Project.' } };

    const late = new Promise<undefined>((resolve) => setTimeout(resolve, PATIENCE_MS));
    const attachments = await Promise.race([storeAll(files), late]);
    if (!attachments) return { message: "Image upload didn't finish — give it a moment and save again." };

    const sent: NewTask = {
      id: form.id,
      title: cleanedText.trim(),
      project_id,
      project_contract_id: sameId(project_id, form.project_id) ? form.project_contract_id : null,
      priority: form.priority,
      tags: form.tags,
      due_date: date ?? form.due_date,
      users: form.assigned,
      attachments,
      estimate: form.estimate,
      fixed_price: form.fixed_price || null,
      note: form.note,
      detail: form.detail,
      owner: form.owner,
      ...(form.status && { status: form.status }),
    };
    const createOnce = createTaskOnce({
      now: () => (draft.sent.now() === form.id ? sent : undefined),
      set: (unanswered) => draft.sent.set(unanswered?.id),
    });
    const { answer } = await createOnce(sent);
    if (!answer.success) return answer;

    draft.forget();
    const created = { task: answer.task, task_users: answer.task_users };
    store.batch(() => {
      store.setItemFn('tasks', (tasks) => addMissing(tasks, [created.task], false));
      store.setItemFn('taskUsers', (rows) => addMissing(rows, created.task_users));
    });
    toastSuccess('Task created');
    onClose();
    onCreated?.(created);
    if (messages.length > 0) {
      void sendInTurn(store, 'task', form.id, messages);
      store.openView('task', form.id, 'standalone');
    }
  };

  const { dropProps } = useFileDrop((dropped) => setFiles((now) => [...now, ...dropped.map(chooseFile)]));
  const count = messages.length;
  return (
    <FormDialog
      title="New Task"
      className="h-[calc(100dvh-80px)] w-[1100px]"
      bodyClassName="flex min-h-0 flex-1 flex-col"
      isChanged={!isEqualObject(form, blank) || pending.length > 0}
      draft={draft}
      onClose={onClose}
      initialFocus={titleField}
      cancelLabel="Close"
      save={create}
      saveLabel={count > 0 ? `Create & Send ${count} msg${count > 1 ? 's' : ''}` : 'Create'}
      failureText="Failed to create a new task"
    >
      <div role="tablist" aria-label="New task" className="tlm-tabs px-6 md:hidden">
        {(['task', 'messages'] as const).map((name) => (
          <button
            key={name}
            type="button"
            role="tab"
            className="tlm-tab flex-1"
            aria-selected={pane === name}
            onClick={() => setPane(name)}
          >
            {name === 'task' ? 'Task' : count > 0 ? `Messages (${count})` : 'Messages'}
          </button>
        ))}
      </div>
      <div className="flex min-h-0 flex-1">
        <div
          className={`tlm-scrollbar relative flex w-1/2 flex-col gap-4 overflow-y-auto px-6 py-5 max-md:w-full max-md:px-3 ${pane === 'task' ? '' : 'max-md:hidden'}`}
          {...dropProps}
        >
          <NewTaskFields form={form} change={change} files={files} setFiles={setFiles} titleField={titleField} />
        </div>
        <section
          aria-label="Messages"
          className={`flex w-1/2 min-w-0 flex-col border-l border-line max-md:w-full max-md:border-0 ${pane === 'messages' ? '' : 'max-md:hidden'}`}
        >
          <NewTaskMessages form={form} change={change} />
        </section>
      </div>
    </FormDialog>
  );
}
