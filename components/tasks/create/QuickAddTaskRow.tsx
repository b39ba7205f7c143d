import { Plus } from 'lucide-react';
import { type ClipboardEvent, useContext, useRef, useState } from 'react';
import { isEqualObject } from '#core/lib/equality.ts';
import { makeUuid } from '#core/lib/makeUuid.ts';
import { type Id, sameId } from '#core/lib/sameId.ts';
import { extractDate } from '#core/lib/titles.ts';
import type { Project } from '#core/records/project.ts';
import type { TaskPriority } from '#core/records/task.ts';
import { StoreContext, useSelect } from '#core/store/useAppContext.ts';
import { askToChoose } from '#ui/dialogs/askToChoose.tsx';
import { useFormDraft } from '#ui/forms/useFormDraft.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { toastError } from '#ui/toasts/toasts.ts';
import { type ChosenFile, chooseFile } from '../../files/upload/chosenFile.ts';
import { describeLost } from '../../files/upload/describeLost.ts';
import { DropLayer } from '../../files/upload/DropLayer.tsx';
import { useFileDrop } from '../../files/upload/useFileDrop.ts';
import { type FormFiles, NO_FILES, useFormFiles } from '../../files/upload/useFormFiles.ts';
import { ProjectPickerButton } from '../../projects/ProjectPickerButton.tsx';
import { useProject } from '../../projects/useProject.ts';
import { DueDatePicker } from '../controls/DueDatePicker.tsx';
import { PriorityPicker } from '../controls/PriorityPicker.tsx';
import { useAssignable } from '../people/useAssignable.ts';
import { StatusMegaMenu } from '../status/StatusMegaMenu.tsx';
import { TaskTitleMentionsInput } from '../title/TaskTitleMentionsInput.tsx';
import { takeOutPick } from '../title/titleMarkup.ts';
import { useTitleProjectDetection } from '../title/useTitleProjectDetection.ts';
import { NewTaskFiles } from './NewTaskFiles.tsx';
import { NewTaskPeople } from './NewTaskPeople.tsx';
import { NewTaskTags } from './NewTaskTags.tsx';
import { useImageTasks } from './useImageTasks.ts';
import { writtenTasks } from './writtenTasks.ts';

interface QuickAddTaskRowProps {
  /** The tag in view, which tasks made from pictures get. */
  readonly activeTag?: Id | 'all';
  /** For lists with tasks of many projects. */
  readonly showProjectSelector?: boolean;
  /** What is chosen at first; of a list without the choice its project, if that isn't the store's selected one. */
  readonly defaultProjectId?: string;
  readonly defaultAssigned?: readonly number[];
  /** Called after each task that the server has. */
  readonly onTaskCreated?: () => void;
}

interface Form extends FormFiles {
  readonly title: string;
  readonly priority: TaskPriority | '';
  readonly tags: readonly number[];
  /** "YYYY-MM-DD". */
  readonly due_date: string;
  readonly status: string;
  /** None while it is left to the caller. */
  readonly assigned: readonly number[] | undefined;
  readonly projectId: string | undefined;
}

const BLANK: Form = {
  ...NO_FILES,
  title: '',
  priority: '',
  tags: [],
  due_date: '',
  status: 'open',
  assigned: undefined,
  projectId: undefined,
};
const PARTS = [{ label: 'Task', fields: Object.keys(BLANK) as (keyof Form)[], words: ({ title }: Form) => title }];
const NOBODY: readonly number[] = [];

/** The first row of a list of tasks: a line and Enter make a task, which stands in the list while it is saved. */
export function QuickAddTaskRow({
  activeTag = 'all',
  showProjectSelector = false,
  defaultProjectId = '',
  defaultAssigned = NOBODY,
  onTaskCreated,
}: QuickAddTaskRowProps) {
  const store = useContext(StoreContext)!;
  const isDark = useSelect('dark', Boolean);
  const statusLists = useSelect('statusLists', (rows) => rows);
  const listProject = useListProject(defaultProjectId);
  const openProjects = useSelect('projects', (projects) => projects.filter(({ status }) => status === 'open'));

  const [form, change, draft] = useFormDraft('New task', BLANK, { of: 'in a list', parts: PARTS });
  const { files, setFiles, lost } = useFormFiles(form, change);
  const [isFocused, setIsFocused] = useState(false);
  const [isBusy, setIsBusy] = useState(false);
  const [lacksProject, setLacksProject] = useState(false);
  const field = useRef<HTMLElement>(null);

  /** Whom the caller wants on the next task; nobody once one was made. */
  const [callers, setCallers] = useState({ given: defaultAssigned, wanted: defaultAssigned });
  if (!isEqualObject(callers.given, defaultAssigned)) {
    setCallers({ given: defaultAssigned, wanted: defaultAssigned.length > 0 ? defaultAssigned : callers.wanted });
  }
  const assigned = form.assigned ?? callers.wanted;

  const [tagsOf, setTagsOf] = useState(listProject?.id);
  if (tagsOf !== listProject?.id) {
    setTagsOf(listProject?.id);
    if (tagsOf) change({ tags: BLANK.tags });
  }

  const [chosen, setChosen] = useState({ given: defaultProjectId, id: defaultProjectId });
  if (chosen.given !== defaultProjectId) setChosen({ given: defaultProjectId, id: defaultProjectId });
  const chosenId = form.projectId ?? chosen.id;
  const project = showProjectSelector ? openProjects.find(({ id }) => sameId(id, chosenId)) : listProject;
  const chooseProject = ({ id }: { readonly id: string }) => {
    setChosen((now) => ({ ...now, id }));
    if (form.title) change({ projectId: id });
    setLacksProject(false);
  };

  const setTitle = (title: string) =>
    change({ title, ...(showProjectSelector && chosenId && { projectId: chosenId }) });
  useTitleProjectDetection(form.title, setTitle, openProjects, chooseProject, { enabled: showProjectSelector });
  const takeToken = (id: Id, display: string) => takeOutPick(form.title, id, display);

  const created = useSteadyCallback(() => onTaskCreated?.());
  const words = form.title.trim();
  const { newTitle, date } = extractDate(form.title);
  const title = newTitle.trim();

  const storedTags = useSelect('tags', (tags) => tags);
  const tags = project?.tags.length ? project.tags : storedTags;
  const chosenTags = tags.filter(({ id }) => form.tags.includes(id));

  const create = () => {
    if (!title) return;
    setLacksProject(!project);
    if (!project) return;
    const task = {
      id: makeUuid(),
      title,
      project_id: project.id,
      priority: form.priority || 'regular',
      status: form.status,
      tags: chosenTags.map(({ id }) => id),
      due_date: date ?? form.due_date,
      users: assigned,
      owner: project.default_task_owner,
    } as const;
    void writtenTasks.add(store, task, files).then((isCreated) => isCreated && created());
    setFiles(() => []);
    draft.beginAnew();
    setCallers((now) => ({ ...now, wanted: NOBODY }));
  };

  const makeImageTasks = useImageTasks(created);
  const takeFiles = async (taken: readonly File[]) => {
    const count = taken.length;
    const answer = await askToChoose({
      title: `${count} ${count === 1 ? 'file is' : 'files are'} pasted.`,
      message: 'Would you like to create new tasks using images or attach images to this task?',
      answers: { create: `Create ${count} ${count === 1 ? 'task' : 'tasks'}`, attach: 'Add to this task' },
    });
    if (!answer) return;
    const added: readonly ChosenFile[] = taken.map(chooseFile);
    if (answer === 'attach') return setFiles((now) => [...now, ...added]);
    if (!project) return toastError('Please select a project first');
    setIsBusy(true);
    try {
      const left = await makeImageTasks(added, project.id, activeTag && activeTag !== 'all' ? [Number(activeTag)] : []);
      setFiles((now) => [...now, ...left]);
    } finally {
      setIsBusy(false);
    }
  };
  const { isDraggedOver, dropProps } = useFileDrop((dropped) => void takeFiles(dropped));
  const onPaste = (event: ClipboardEvent) => {
    const images = [...event.clipboardData.files].filter(({ type }) => type.startsWith('image'));
    if (images.length === 0) return;
    event.preventDefault();
    void takeFiles(images);
  };

  const isInUse = isFocused || words !== '';
  const quiet = isInUse ? '' : 'opacity-0 focus-within:opacity-100';
  const priority = form.priority || (isInUse ? 'regular' : '');
  const listUsers = useSelect('projectUsers', (users) => users);
  const { mentionUsers, assignableUsers, isGrouped } = useAssignable(
    project?.users.length ? project.users : listUsers,
    assigned,
  );
  return (
    <div className="task-line" {...dropProps}>
      <div className="task-start" />
      <div className="tlm-row relative border border-dashed border-field bg-transparent">
        <button
          type="button"
          className={`tlm-round mx-1 size-6 ${title ? 'bg-primary text-white' : ''}`}
          aria-label="Add task"
          onClick={create}
        >
          <Plus className="tlm-i tlm-i-14" />
        </button>
        <span className={`flex flex-none ${quiet}`}>
          <PriorityPicker priority={priority} subject={words} onPick={(picked) => change({ priority: picked })} />
        </span>
        {showProjectSelector && (
          <span className={`flex min-w-10 flex-none ${quiet}`}>
            <ProjectPickerButton
              projects={openProjects}
              selectedProjectId={project?.id ?? null}
              hasError={lacksProject}
              onSelect={chooseProject}
            />
          </span>
        )}
        <div className="task-text">
          <TaskTitleMentionsInput
            ref={field}
            aria-label="New task"
            className="w-full text-14 font-semibold"
            placeholder={isInUse ? '' : 'Add a new task...'}
            value={form.title}
            users={mentionUsers}
            tags={tags}
            onChange={({ target }) => setTitle(target.value)}
            onFocus={() => setIsFocused(true)}
            onBlur={() => {
              setIsFocused(false);
              if (!words) change({ priority: '' });
            }}
            onPaste={onPaste}
            onKeyDown={(event) => {
              if (event.key !== 'Enter' || event.repeat) return;
              event.preventDefault();
              create();
            }}
            onAddUser={(id, display) =>
              change({ title: takeToken(id, display), assigned: [...new Set([...assigned, id])] })
            }
            onAddPriority={(id, display) => change({ title: takeToken(id, display), priority: id })}
            onAddTag={(id, display) =>
              change({
                title: takeToken(id, display),
                tags: [...new Set([...form.tags, id])].toSorted((one, other) => one - other),
              })
            }
            onProject={(id, display) => {
              change({ title: takeToken(id, display) });
              if (showProjectSelector) chooseProject({ id });
            }}
          />
          {isInUse && (
            <p className={`text-11 ${lacksProject ? 'text-danger-ink' : 'text-ink-3'}`} aria-live="polite">
              {lacksProject ? 'Select a project first' : 'Assign with @, priority with !, tag with ['}
            </p>
          )}
          {lost.length > 0 && <p className="text-11 text-danger-ink">{describeLost(lost)}</p>}
          <NewTaskTags tags={chosenTags} onRemove={(id) => change({ tags: form.tags.filter((one) => one !== id) })} />
        </div>
        <NewTaskFiles files={files} setFiles={setFiles} />
        <div className={`flex w-[170px] flex-none items-center ${quiet}`}>
          <DueDatePicker
            label="Set due date"
            due={form.due_date}
            subject={words}
            onPick={(due_date) => change({ due_date })}
          />
          <span className="flex-1" />
          <NewTaskPeople
            {...{ assignableUsers, isGrouped, assigned }}
            onChange={(next) => change({ assigned: next })}
          />
        </div>
        <span className={`w-[150px] flex-none ${quiet}`}>
          <StatusMegaMenu
            status={form.status}
            statusLists={statusLists}
            taskProject={listProject}
            dark={isDark}
            onSelect={(status) => change({ status })}
          />
        </span>
        <span className="w-[250px] flex-none max-md:hidden" />
        {isDraggedOver && <DropLayer onLeave={() => undefined} onDrop={dropProps.onDrop} />}
        {isBusy && (
          <span className="absolute inset-0 grid place-items-center rounded-card bg-surface opacity-80">
            <Spinner />
          </span>
        )}
      </div>
    </div>
  );
}

/** The store's selected project, unless the list is already that of another one. */
function useListProject(id: string): Project | undefined {
  const known = useProject(id);
  return useSelect('selectedProject', (selected) => (!id || sameId(selected?.id, id) ? selected : known));
}
