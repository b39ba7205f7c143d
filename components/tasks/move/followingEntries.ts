import { inTurn } from '#core/lib/inTurn.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { Project } from '#core/records/project.ts';
import type { Task } from '#core/records/task.ts';
import type { StoredEntry } from '#core/records/vault.ts';
import { getTaskQuick } from '#core/services/tasks.ts';
import { needsVaultAccess } from '#core/services/vault.ts';
import { registerPersonalState } from '#core/session/personalState.ts';
import { toastNotification } from '#ui/toasts/toasts.ts';
import { readPlace, sendPersonal, sendShared } from '../../vault/entries/entryPlaces.ts';
import type { FollowingEntry } from './sealForProject.ts';

interface Following {
  /** Whose people can open them. */
  readonly projectId: Project['id'];
  readonly entries: readonly FollowingEntry[];
}

/** What moved tasks still lack in the vault of their new project. It is sealed, and goes with the page. */
const waiting = new Map<Task['id'], Following>();
registerPersonalState(() => waiting.clear());

const holdWindow = (event: Event) => waiting.size > 0 && event.preventDefault();

/** Keeps entries until the server has them. */
export function keepEntries(taskId: Task['id'], following: Following): void {
  if (following.entries.length > 0) waiting.set(taskId, following);
  window.addEventListener('beforeunload', holdWindow);
}

/** Saves what a moved task lacks. Until that works the person is told and can try again. Resolves to whether it is all there. */
export function saveEntries(taskId: Task['id']): Promise<boolean> {
  return inTurn(`vault entries of moved task ${taskId}`, async () => {
    const following = waiting.get(taskId);
    if (!following) return true;
    const now = await getTaskQuick(taskId);
    // It never arrived there, or has gone on: nobody could open them where it is.
    const isElsewhere = now.success && !sameId(now.task.project_id, following.projectId);
    const left: FollowingEntry[] = [];
    for (const entry of isElsewhere ? [] : following.entries) {
      if (waiting.get(taskId) !== following) return true; // signed out since: the next person must not get the rest
      if (!now.success || !(await isSaved(entry))) left.push(entry);
    }
    if (waiting.get(taskId) !== following) return true; // signed out since
    if (left.length === 0) return waiting.delete(taskId);
    waiting.set(taskId, { ...following, entries: left });
    const files = [...new Set(left.map(({ file }) => file.name))].join(', ');
    toastNotification(
      "Encrypted notes aren't saved yet",
      `The notes of ${files} can't be opened in the task's new project yet. Click here to try again.`,
      () => void saveEntries(taskId),
      { autoClose: false, closeButton: false, draggable: false },
    );
    return false;
  });
}

async function isSaved({ file, place, kind, before, after }: FollowingEntry): Promise<boolean> {
  const resource = { id: file.id, resource_type: 'file' } as const;
  const isIt = (row: StoredEntry) =>
    before.id === undefined
      ? [before, after].some((entry) => entry.encrypted_content === row.encrypted_content)
      : sameId(row.id as number, before.id as number);
  try {
    const lists = await readPlace(resource, place);
    const at = lists[kind].findIndex(isIt);
    const changed = at < 0 ? [...lists[kind], after] : lists[kind].with(at, after);
    const answer =
      place === 'shared'
        ? await sendShared(resource, { ...lists, [kind]: changed })
        : await sendPersonal(resource, lists[kind][at], after);
    return answer.success && !needsVaultAccess(answer);
  } catch {
    return false;
  }
}
