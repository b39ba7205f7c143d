import type { Attachment } from '#core/records/attachment.ts';
import type { Task, TaskFile } from '#core/records/task.ts';
import { registerPersonalState } from '#core/session/personalState.ts';
import { SharedMap } from '#core/store/SharedMap.ts';
import { isChosen } from '../../files/upload/chosenFile.ts';
import type { SetShownFiles, ShownFile } from './openTask.ts';

/** What the person has changed of a task's files and the server doesn't have yet. */
interface OwnFiles {
  readonly added: readonly ShownFile[];
  readonly removed: readonly TaskFile['id'][];
}

const NONE: OwnFiles = { added: [], removed: [] };

/** By task, for the whole page: an upload goes on when the task is closed. */
const own = new SharedMap<OwnFiles>();
registerPersonalState(own.clear);

export const ownFiles = {
  subscribe: own.subscribe,
  /** The same record until they change. */
  of: (taskId: Task['id']) => own.now().get(taskId) ?? NONE,

  /** The files of the record with the person's own changes. */
  over(saved: readonly TaskFile[], { added, removed }: OwnFiles): readonly ShownFile[] {
    if (added.length + removed.length === 0) return saved;
    return [...saved.filter(({ id }) => !removed.includes(id)), ...added];
  },

  change(taskId: Task['id'], saved: readonly TaskFile[], edit: Parameters<SetShownFiles>[0]): void {
    const before = ownFiles.of(taskId);
    const next = edit(ownFiles.over(saved, before));
    const isSaved = (file: ShownFile) => saved.some(({ id }) => id === file.id);
    const ids = new Set([...before.removed, ...saved.map(({ id }) => id)]);
    write(taskId, {
      added: next.filter((file) => !isSaved(file)),
      removed: [...ids].filter((id) => !next.some((file) => file.id === id)),
    });
  },

  /** Once the server has these changes, or they are given up. */
  settle(taskId: Task['id'], done: OwnFiles): void {
    const { added, removed } = ownFiles.of(taskId);
    write(taskId, {
      added: added.filter((file) => !done.added.includes(file)),
      removed: removed.filter((id) => !done.removed.includes(id)),
    });
  },
};

function write(taskId: Task['id'], next: OwnFiles): void {
  own.set([taskId, next.added.length + next.removed.length > 0 ? next : undefined]);
}

/** Those that are uploaded, and so can be sent with the task. */
export const isStored = (file: ShownFile): file is Attachment & ShownFile =>
  !isChosen(file) && Boolean(file.file_path || file.filename);
