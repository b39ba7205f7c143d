/*
 * Holds what is written in a list's entry row and makes tasks of it. The draft keeps the fields,
 * while the project, people, tags and status in force are worked out on each render from the
 * draft, the caller's defaults and the store. Creating hands the task to `writtenTasks` and
 * empties the row without waiting for the server. Pasted files either join the row or become tasks
 * of their own, and those that fail come back to the row.
 */
import { useContext, useState } from 'react';
import { counted } from '#core/lib/counted.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import { makeUuid } from '#core/lib/makeUuid.ts';
import { type Id, sameId } from '#core/lib/sameId.ts';
import { newTaskStatus } from '#core/lib/statuses.ts';
import { extractDate } from '#core/lib/titles.ts';
import type { Project } from '#core/records/project.ts';
import type { TaskPriority } from '#core/records/task.ts';
import { StoreContext, useSelect } from '#core/store/useAppContext.ts';
import { askToChoose } from '#ui/dialogs/askToChoose.tsx';
import { useFormDraft } from '#ui/forms/useFormDraft.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { toastError } from '#ui/toasts/toasts.ts';
import { type ChosenFile, chooseFile } from '../../files/upload/chosenFile.ts';
import { type FormFiles, NO_FILES, useFormFiles } from '../../files/upload/useFormFiles.ts';
import { useProject } from '../../projects/useProject.ts';
import { useTitleProject } from '../title/useTitleProject.ts';
import { takePlaceOf, useFirstPeople } from './firstPeople.ts';
import { useImageTasks } from './useImageTasks.ts';
import { useOfferedTags } from './useOfferedTags.ts';
import { writtenTasks } from './writtenTasks.ts';

export interface QuickTaskOptions {
  /** The tag in view, which tasks made from pictures get. */
  readonly activeTag?: Id | 'all';
  /** For lists with tasks of many projects. */
  readonly showProjectSelector?: boolean;
  /** What is chosen at first; of a list without the choice its project, if that isn't the store's selected one. */
  readonly defaultProjectId?: string;
  readonly defaultAssigned?: readonly number[];
  /** The list is the person's own: each task is theirs unless somebody else is named. */
  readonly isForMe?: boolean;
  /** Called after each task that the server has. */
  readonly onTaskCreated?: () => void;
}

interface Form extends FormFiles {
  readonly title: string;
  readonly priority: TaskPriority | '';
  readonly tags: readonly number[];
  /** "YYYY-MM-DD". */
  readonly due_date: string;
  /** Empty for that of a new task. */
  readonly status: string;
  /** None while it is left to the caller. */
  readonly assigned: readonly number[] | undefined;
  /**
   * Undefined leaves the project to what the hook has chosen. Empty text is a choice of no
   * project, which `??` doesn't pass over.
   */
  readonly projectId: string | undefined;
}

const BLANK: Form = {
  ...NO_FILES,
  title: '',
  priority: '',
  tags: [],
  due_date: '',
  status: '',
  assigned: undefined,
  projectId: undefined,
};
const PARTS = [{ label: 'Task', fields: Object.keys(BLANK) as (keyof Form)[], words: ({ title }: Form) => title }];
/**
 * One array for all renders, where a literal as the default would be a new one each time.
 */
const NOBODY: readonly number[] = [];
const NO_PROJECTS: readonly Project[] = [];

/** The task that somebody writes in the first row of a list; it stays on this machine until it is made. */
export function useQuickTask({
  activeTag = 'all',
  showProjectSelector = false,
  defaultProjectId = '',
  defaultAssigned = NOBODY,
  isForMe = false,
  onTaskCreated,
}: QuickTaskOptions) {
  const store = useContext(StoreContext)!;
  const listProject = useListProject(defaultProjectId);
  const openProjects = useSelect('projects', (projects) => projects.filter(({ status }) => status === 'open'));

  const [form, change, draft] = useFormDraft('New task', BLANK, { of: 'in a list', parts: PARTS });
  const { files, setFiles, lost } = useFormFiles(form, change);
  const [isBusy, setIsBusy] = useState(false);
  const [lacksProject, setLacksProject] = useState(false);

  /** Whom the caller wants on the next task; nobody once one was made. */
  const [callers, setCallers] = useState({ given: defaultAssigned, wanted: defaultAssigned });
  // Set while rendering, so that the row isn't shown with the people of the former default. An
  // empty new default takes nobody away: [3] followed by [] still wants 3, and [3] followed by [5]
  // wants 5.
  if (!isEqualObject(callers.given, defaultAssigned)) {
    setCallers({ given: defaultAssigned, wanted: defaultAssigned.length > 0 ? defaultAssigned : callers.wanted });
  }
  const first = useFirstPeople(isForMe);
  const assigned = form.assigned ?? (isForMe ? first : callers.wanted);
  const assign = (chosen: readonly number[]) =>
    change({ assigned: form.assigned ? chosen : takePlaceOf(first, chosen) });

  const [tagsOf, setTagsOf] = useState(listProject?.id);
  // Another project of the list empties the tags. When the first one becomes known they stay, or a
  // draft that came back would lose its tags as soon as its project is loaded.
  if (tagsOf !== listProject?.id) {
    setTagsOf(listProject?.id);
    if (tagsOf) change({ tags: BLANK.tags });
  }

  const given = { given: defaultProjectId, id: defaultProjectId, isByWord: false };
  const [chosen, setChosen] = useState(given);
  // A new default replaces what was chosen here, but not a project in the draft, which is looked
  // at first.
  if (chosen.given !== defaultProjectId) setChosen(given);
  const chosenId = form.projectId ?? chosen.id;
  // With the selector only open projects count: the id of any other gives no project, and then
  // nothing can be created.
  const project = showProjectSelector ? openProjects.find(({ id }) => sameId(id, chosenId)) : listProject;
  const chooseProject = ({ id }: { readonly id: string }) => {
    setChosen((now) => ({ ...now, id, isByWord: false }));
    // Without a title the choice is held in `chosen` alone; `onType` writes it into the draft
    // together with the text.
    if (form.title) change({ projectId: id });
    setLacksProject(false);
  };

  const namedProjects = showProjectSelector ? openProjects : NO_PROJECTS;
  const typing = useTitleProject(form.title, {
    projects: namedProjects,
    project,
    isLoose: chosen.isByWord, // the next title may begin with another one
    // Plain typing stores the project in force beside the text. A choice made in the title
    // replaces it, and one without a project stores empty text, which takes the project off.
    onType(text, choice) {
      const id = choice ? (choice.project?.id ?? '') : chosenId;
      change({ title: text, ...(showProjectSelector && (choice || id) && { projectId: id }) });
      if (!choice) return;
      setChosen((now) => ({ ...now, id, isByWord: choice.isByWord }));
      setLacksProject(false);
    },
  });

  const created = useSteadyCallback(() => onTaskCreated?.());
  // A date found in the title goes before the `due_date` of the form. If only spaces are left as
  // the title, `create` does nothing.
  const { newTitle, date } = extractDate(form.title);
  const title = newTitle.trim();

  const tags = useOfferedTags(project);
  // Tags that the project doesn't offer are left out but stay in the draft: of 4 and 9, with only
  // 4 on offer, the task gets 4.
  const chosenTags = tags.filter(({ id }) => form.tags.includes(id));
  const firstStatus = useSelect('statusLists', (rows) => newTaskStatus(rows, project));
  const status = form.status || firstStatus;

  const create = () => {
    if (!title) return;
    // Set before the return, so that it takes the mark away as well as putting it there.
    setLacksProject(!project);
    if (!project) return;
    const task = {
      id: makeUuid(),
      title,
      project_id: project.id,
      priority: form.priority || 'regular',
      status,
      tags: chosenTags.map(({ id }) => id),
      due_date: date ?? form.due_date,
      users: assigned,
      owner: project.default_task_owner,
    } as const;
    // `add` has already kept the task under its id when it returns its promise, so the row can be
    // emptied right after it. It must come before that, as it takes the row's files.
    void writtenTasks.add(store, task, files).then((isCreated) => isCreated && created());
    setFiles(() => []);
    draft.beginAnew();
    // `given` stays as it is, so the same default doesn't bring these people back on the next
    // render.
    setCallers((now) => ({ ...now, wanted: NOBODY }));
  };

  const makeImageTasks = useImageTasks(created);
  const takeFiles = async (taken: readonly File[]) => {
    const count = taken.length;
    const answer = await askToChoose({
      title: `${count} ${count === 1 ? 'file is' : 'files are'} pasted.`,
      message: 'Would you like to create new tasks using images or attach images to this task?',
      answers: { create: `Create ${counted(count, 'task')}`, attach: 'Add to this task' },
    });
    // Without an answer the pasted files are dropped.
    if (!answer) return;
    const added: readonly ChosenFile[] = taken.map(chooseFile);
    if (answer === 'attach') return setFiles((now) => [...now, ...added]);
    setLacksProject(!project);
    if (!project) return toastError('Please select a project first');
    setIsBusy(true);
    try {
      // A tag "12" gives [12], while "all" or none gives an empty list.
      const tagIds = activeTag && activeTag !== 'all' ? [Number(activeTag)] : [];
      // Of the row these tasks take only the project; its title, tags and people stay for the task
      // being written.
      const left = await makeImageTasks(added, project.id, tagIds, first);
      // Added to the files as they are by now, since the row may have changed during the uploads.
      setFiles((now) => [...now, ...left]);
    } finally {
      setIsBusy(false);
    }
  };

  return {
    form,
    change,
    typing,
    title,
    project,
    openProjects,
    /** Those that can be named in the title. */
    namedProjects,
    chooseProject,
    lacksProject,
    tags,
    chosenTags,
    assigned,
    assign,
    status,
    files,
    setFiles,
    lost,
    takeFiles,
    isBusy,
    create,
  };
}

/** The store's selected project, unless the list is already that of another one. */
function useListProject(id: string): Project | undefined {
  // Asked for on every render, as hooks must be, even if the selected project is used. With "p2"
  // given and "p1" selected the result is p2, or undefined while that isn't known.
  const known = useProject(id);
  return useSelect('selectedProject', (selected) => (!id || sameId(selected?.id, id) ? selected : known));
}
