import { keptAsText } from '#core/api/createOnce.ts';
import { isOutOfReach } from '#core/api/isOutOfReach.ts';
import { serverNow } from '#core/lib/time.ts';
import { type Task, task as taskRecord } from '#core/records/task.ts';
import type { NewTask } from '#core/records/taskForm.ts';
import { loadProjectDetails } from '#core/services/projects.ts';
import { registerPersonalState } from '#core/session/personalState.ts';
import { unsentRecords } from '#core/session/unsentRecords.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { addMissing, changeRow } from '#core/store/lists.ts';
import type { ListedTask } from '#core/store/state.ts';
import { createTaskOnce } from '#core/tasks/createTaskOnce.ts';
import { toastError, toastWithStep } from '#ui/toasts/toasts.ts';
import { type ChosenFile, isChosen, type ListedFile } from '../../files/upload/chosenFile.ts';
import { describeLost } from '../../files/upload/describeLost.ts';
import { refusalOf, storeEach } from '../../files/upload/storing.ts';
import { withPeopleOn } from '../people/taskPeople.ts';
import { toastLeftOut } from './leftOutTasks.ts';

interface Written extends Pick<Task, 'created_at'> {
  readonly task: NewTask;
  /** Names of files that are not stored yet. */
  readonly unstored: readonly string[];
}

const unsent = unsentRecords<Written>('newTask');
/** Files of this machine, which are gone with the page. */
const filesOf = new Map<Task['id'], readonly ChosenFile[]>();
const running = new Set<Task['id']>();
/** Those of this window. */
const written = new Set<Task['id']>();
registerPersonalState(() => {
  filesOf.clear();
  running.clear();
  written.clear();
});

/**
 * Tasks that were written in a list. They stand there at once, and stay on this machine until the server has them: each
 * keeps its id, so that a lost answer makes no second one.
 */
export const writtenTasks = {
  /** Lists a task and creates it as soon as its files are stored. Says whether that worked. */
  add(store: AppStore, task: NewTask, files: readonly ListedFile[] = []): Promise<boolean> {
    const chosen = files.filter(isChosen);
    const attachments = files.filter((file) => !isChosen(file));
    const sent: Written = {
      task: { ...task, attachments },
      created_at: serverNow(),
      unstored: chosen.map(({ name }) => name),
    };
    unsent.keep(task.id, sent, task.title);
    written.add(task.id);
    if (chosen.length > 0) filesOf.set(task.id, chosen);
    return send(store, sent);
  },

  subscribe: unsentTexts.subscribe,
  /** Whether the server doesn't know a task yet, as far as this page has heard. */
  has: unsent.has,

  /** After a failure. Files that the server doesn't take hold the task back no longer. */
  async retry(store: AppStore, id: Task['id']): Promise<boolean> {
    const kept = unsent.read(id);
    return kept !== undefined && send(store, kept, true);
  },

  /** The person gives a task up that could not be created. */
  discard(store: AppStore, id: Task['id']): void {
    unsent.remove(id);
    filesOf.delete(id);
    store.setItemFn('tasks', (tasks) => tasks.filter((task) => task.id !== id));
  },

  /** Sends what a closed page has left, and what the server could not be reached for. */
  finish: (store: AppStore): Promise<void> =>
    unsent.sendLeft(
      (_, kept) => send(store, kept),
      (id) => written.has(id),
    ),

  /** A list as it was loaded, with those tasks before it that the server doesn't know yet. */
  withWritten(loaded: readonly Task[], listed: readonly ListedTask[]): readonly ListedTask[] {
    const waiting = listed.filter(({ id }) => writtenTasks.has(id));
    return addMissing(loaded as readonly ListedTask[], waiting, false);
  },
};

async function send(store: AppStore, written: Written, goesWithoutFiles = false): Promise<boolean> {
  const { id } = written.task;
  if (running.has(id)) return false;
  running.add(id);
  list(store, written);
  try {
    const chosen = filesOf.get(id) ?? [];
    const stored = await storeEach(chosen);
    const failed = chosen.filter((_, at) => !stored[at]);
    if (failed.length > 0 && !goesWithoutFiles) {
      return fail(store, id, `${refusalOf(failed) ?? "The files couldn't be uploaded."} Click to retry.`);
    }
    const lost = chosen.length > 0 ? failed.map(({ name }) => name) : written.unstored;
    const attachments = [...(written.task.attachments ?? []), ...stored.filter((file) => file !== undefined)];
    const task = { ...written.task, attachments };
    filesOf.set(id, failed);
    unsent.keep(id, { ...written, task, unstored: lost });
    const create = createTaskOnce(keptAsText(unsent.sent(id)));
    const { outcome, answer } = await create(task);
    if (outcome !== 'done') {
      if (answer.signedOut) return false;
      if (outcome !== 'refused') return fail(store, id, 'Network error. Click to retry.');
      markFailed(store, id, 'Failed to save task');
      void toastRefused(store, task);
      return false;
    }
    unsent.remove(id);
    filesOf.delete(id);
    if (lost.length > 0) toastError(`“${task.title}” is created. ${describeLost(lost)}`);
    store.batch(() => {
      store.setItemFn('tasks', (tasks) =>
        tasks.map((listed) => (listed.id === id ? { ...answer.task, _optimistic: true } : listed)),
      );
      store.setItemFn('taskUsers', (rows) => withPeopleOn(id, answer.task_users, rows));
    });
    toastLeftOut(store, answer);
    return true;
  } finally {
    running.delete(id);
  }
}

const FAILED = 'Failed to create task. Click the task to retry.';

function fail(store: AppStore, id: Task['id'], message: string): false {
  markFailed(store, id, message);
  toastError(FAILED);
  return false;
}

function markFailed(store: AppStore, id: Task['id'], message: string): void {
  store.setItemFn('tasks', (tasks) => changeRow(tasks, id, () => ({ _error: true, _errorMessage: message })));
}

/** Who has lost the project has lost the list with the task, too: then the message itself offers to discard it. */
async function toastRefused(store: AppStore, { id, title, project_id }: NewTask): Promise<void> {
  const project = project_id ? await loadProjectDetails(project_id) : undefined;
  if (!project || project.success) return toastError(FAILED);
  if (project.signedOut) return;
  if (!isOutOfReach(project)) return toastError(FAILED);
  toastWithStep(`“${title}” isn't created: its project is gone, or you aren't in it.`, 'Discard', () =>
    writtenTasks.discard(store, id),
  );
}

/** Puts the task first in the list, or takes the failure from the row that it has there. */
function list(store: AppStore, written: Written): void {
  const { task } = written;
  store.setItemFn('tasks', (tasks) => {
    if (!tasks.some(({ id }) => id === task.id)) return [toRecord(store, written), ...tasks];
    return changeRow(tasks, task.id, () => ({ _error: false, _errorMessage: '' }));
  });
}

/** As the list shows it until the server has made it. */
function toRecord(store: AppStore, { created_at, task: fields }: Written): ListedTask {
  const { tags, projects, userData } = store.now();
  const ofProject = projects.find(({ id }) => id === fields.project_id)?.tags ?? tags;
  const known = new Map([...tags, ...ofProject].map((tag) => [tag.id, tag]));
  const record = {
    ...fields,
    created_at,
    tags: fields.tags?.flatMap((id) => known.get(id) ?? []),
    users: fields.users?.map((company_user_id) => ({ company_user_id })),
    updated_at: created_at,
    changed_status_at: created_at,
    changed_status_by: userData?.companyUser.id ?? null,
    deleted_at: null,
  };
  return { ...taskRecord.read(record, () => {}, '')!, _optimistic: true };
}
