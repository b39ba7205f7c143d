import { inTurn } from '#core/lib/inTurn.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { Task } from '#core/records/task.ts';
import type { StoredEntry } from '#core/records/vault.ts';
import { needsVaultAccess } from '#core/services/vault.ts';
import { registerPersonalState } from '#core/session/personalState.ts';
import { toastNotification } from '#ui/toasts/toasts.ts';
import { readPlace, sendPersonal, sendShared } from '../../vault/entries/entryPlaces.ts';
import type { FollowingEntry } from './sealForProject.ts';

/** What moved tasks still lack in the vault of their new project. It is sealed, and goes with the page. */
const waiting = new Map<Task['id'], readonly FollowingEntry[]>();
registerPersonalState(() => waiting.clear());

const holdWindow = (event: Event) => waiting.size > 0 && event.preventDefault();

/** Keeps entries until the server has them. */
export function keepEntries(taskId: Task['id'], entries: readonly FollowingEntry[]): void {
  if (entries.length > 0) waiting.set(taskId, entries);
  window.addEventListener('beforeunload', holdWindow);
}

/** Saves what a moved task lacks. Until that works the person is told and can try again. Resolves to whether it is all there. */
export function saveEntries(taskId: Task['id']): Promise<boolean> {
  return inTurn(`vault entries of moved task ${taskId}`, async () => {
    const entries = waiting.get(taskId) ?? [];
    const left: FollowingEntry[] = [];
    for (const entry of entries) if (!(await isSaved(entry))) left.push(entry);
    if (waiting.get(taskId) !== entries) return true; // signed out since, or there was nothing
    if (left.length === 0) return waiting.delete(taskId);
    waiting.set(taskId, left);
    const files = [...new Set(left.map(({ file }) => file.name))].join(', ');
    toastNotification(
      "Encrypted notes aren't saved yet",
      `The task has moved, but the notes of ${files} can't be opened in its new project. Click here to try again.`,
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
