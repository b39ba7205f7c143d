import { isUnanswered } from '#core/api/isUnanswered.ts';
import { ownRefusal } from '#core/api/ownRefusal.ts';
import { stripPendingInlineImages } from '#core/lib/html.ts';
import { percentDecode } from '#core/lib/percentDecode.ts';
import { sameId } from '#core/lib/sameId.ts';
import { extractDate } from '#core/lib/titles.ts';
import { shownView } from '#core/navigation/shownView.ts';
import type { Attachment } from '#core/records/attachment.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import type { Task } from '#core/records/task.ts';
import type { TaskChanges } from '#core/services/tasks.ts';
import { inOwnTurn } from '#core/session/inOwnTurn.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { changeTask } from '#core/tasks/changeTask.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastError } from '#ui/toasts/toasts.ts';
import { newAttachments } from '../../files/newAttachments.ts';
import { hasFailedUpload, uploadAgain } from '../../files/upload/useUploads.ts';
import { findAmountErrors, toSentText } from './amountErrors.ts';
import type { SetShownFiles } from './openTask.ts';
import { isStored, ownFiles } from './ownFiles.ts';
import { isGuarded, sendUnlessOverrun } from './sendUnlessOverrun.ts';
import { toTaskData } from './taskData.ts';
import { type Part, saveOnce } from './taskSaves.ts';
import { forgetText, noteSent, readText, settleText, TEXT_NAMES, type TextField, typedIn } from './typedTexts.ts';

/**
 * Saves what was typed into a task, or its files: only that, each by itself, so that what the server refuses holds back
 * nothing else. It stays where it is until the server has it, and a task that is closed by then opens again with it.
 * Resolves to whether all is saved. `isQuiet`: somebody else tells what is not.
 */
export async function saveTask(
  store: AppStore,
  taskId: Task['id'],
  parts: readonly Part[] = ALL_PARTS,
  isQuiet = false,
): Promise<boolean> {
  if (isKnownDeleted(store, taskId)) return false;
  const fail: OnFailure = (answer) => !isQuiet && tellFailure(store, taskId, answer);
  const saved = await Promise.all(
    parts.map((part) => (part === 'files' ? saveFiles(store, taskId, fail) : saveText(store, taskId, part, fail))),
  );
  return saved.every(Boolean);
}

/** Its view says so, and keeps what was typed to be copied. */
const isKnownDeleted = (store: AppStore, taskId: Task['id']) =>
  store.now().openTasks.some(({ id, deleted_at }) => sameId(id, taskId) && deleted_at);

/** Saves everything, also files whose upload has failed: they are sent once more. */
export function saveAgain(store: AppStore, id: Task['id']): void {
  void saveTask(store, id);
  const setFiles: SetShownFiles = (edit) => {
    ownFiles.change(id, [], edit);
    void saveTask(store, id, ['files']);
  };
  void uploadAgain(ownFiles.of(id).added, setFiles).then(
    () => ownFiles.of(id).added.some(hasFailedUpload) && bringBack(store, id),
  );
}

export const ALL_PARTS: readonly Part[] = [...(Object.keys(TEXT_NAMES) as TextField[]), 'files'];

/** Gives up what is not saved of a task. */
export function discardParts(id: Task['id'], parts: readonly Part[] = ALL_PARTS): void {
  const { added, removed } = ownFiles.of(id);
  for (const part of parts) {
    if (part === 'files') ownFiles.settle(id, { added: added.filter((file) => !file.inline_origin), removed });
    else forgetText(id, part);
    if (part === 'detail') ownFiles.settle(id, { added: added.filter((file) => file.inline_origin), removed: [] });
  }
}

/** The same for one text, where its field stays in view and `fail` tells of a refusal. */
export async function saveText(
  store: AppStore,
  taskId: Task['id'],
  field: TextField,
  fail: OnFailure,
): Promise<boolean> {
  const text = typedIn(taskId)[field];
  if (text === undefined) return true;
  const send = async () => {
    // Another window has sent it, with what was typed there since.
    if (readText(taskId, field) === undefined) return { success: true };
    const changes =
      field === 'title' ? readTitle(text, readText(taskId, field)?.from) : { [field]: toSentText(field, text) };
    const sent = changes.title ?? text;
    // An earlier text that got no answer is known until the newest one is there.
    if (!isGuarded(field) || readText(taskId, field)?.sent === undefined) noteSent(taskId, field, sent);
    const answer = await sendText(store, taskId, field, changes, sent);
    if (answer.success) {
      settleText(taskId, field, text, field in answer.task ? toTaskData(answer.task)[field] : text, sent);
      return { success: true };
    }
    if (!isUnanswered(answer)) noteSent(taskId, field, undefined);
    return { success: fail(answer) };
  };
  return saveOnce(taskId, field, text, async () => (await inOwnTurn(`${field} of ${taskId}`, send)).success);
}

type Changes = Omit<TaskChanges, 'id'>;

/** With the due date that is typed in it, unless it stood there before. */
function readTitle(text: string, before: string | undefined): Changes {
  const { date, newTitle } = extractDate(text, before);
  return { title: newTitle, ...(date && { due_date: date }) };
}

async function sendText(
  store: AppStore,
  id: Task['id'],
  field: TextField,
  changes: Changes,
  text: string,
): ReturnType<typeof changeTask> {
  if (field === 'detail') return sendDescription(store, id, text);
  if (isGuarded(field)) return sendUnlessOverrun(store, id, field, changes, text);
  const wrong = findAmountErrors({ [field]: text })?.[field];
  return wrong ? ownRefusal(wrong) : changeTask(store, { ...changes, id });
}

/** With the pictures and links that are new in it. */
async function sendDescription(store: AppStore, id: Task['id'], text: string): ReturnType<typeof changeTask> {
  const { html, stripped } = stripPendingInlineImages(text);
  if (stripped > 0) {
    const images = stripped === 1 ? 'image' : 'images';
    toastError(
      `Removed ${stripped} ${images} that hadn't finished uploading. Please paste again and wait a moment before saving.`,
    );
  }
  const record = store.now().openTasks.find((task) => sameId(task.id, id));
  const embedded = ownFiles
    .of(id)
    .added.filter(isStored)
    .filter((file) => file.inline_origin);
  const found = await newAttachments(html, record?.detail ?? null, [...(record?.files ?? []), ...embedded]);
  const answer = await sendUnlessOverrun(store, id, 'detail', { detail: html }, text, ({ files }) => {
    const shown = percentDecode(html);
    const added = [
      ...embedded.filter((file) => shown.includes(percentDecode(file.file_path ?? file.filename ?? ''))),
      ...found,
    ];
    if (added.length === 0) return {};
    return files && { attachments: [...files, ...added] };
  });
  if (answer.success) ownFiles.settle(id, { added: embedded, removed: [] });
  return answer;
}

/** Pictures of the description go with it. */
async function saveFiles(store: AppStore, id: Task['id'], fail: OnFailure): Promise<boolean> {
  const find = () => {
    const { added, removed } = ownFiles.of(id);
    return { added: added.filter(isStored).filter((file) => !file.inline_origin), removed };
  };
  const isNothing = ({ added, removed }: ReturnType<typeof find>) => added.length + removed.length === 0;
  if (isNothing(find())) return true;
  return saveOnce(id, 'files', ownFiles.of(id), async () => {
    const own = find(); // without what the save before this one has brought
    if (isNothing(own)) return true;
    const answer = await changeTask(store, { id }, {}, ({ files }) => {
      if (!files) return undefined;
      const isNew = (file: Attachment) =>
        !files.some(({ file_path }) => file_path === (file.file_path || file.filename));
      return {
        attachments: [...files.filter((file) => !own.removed.includes(file.id)), ...own.added.filter(isNew)],
      };
    });
    if (!answer.success) return fail(answer);
    ownFiles.settle(id, own);
    return true;
  });
}

type OnFailure = (answer: ServiceFailure) => false;

/** What was not saved must not go unseen: the task opens again with it. */
export function tellFailure(store: AppStore, id: Task['id'], answer: ServiceFailure): false {
  if (answer.signedOut || answer.authExpired || isKnownDeleted(store, id)) return false;
  toastFailure(answer, 'Failed to update task info.');
  bringBack(store, id);
  return false;
}

function bringBack(store: AppStore, id: Task['id']): void {
  const view = shownView(store.now());
  const isOpen = sameId(store.now().editTaskId, id) || (view?.type === 'task' && sameId(view.id, id));
  if (!isOpen) store.setItem('editTaskId', id);
}
