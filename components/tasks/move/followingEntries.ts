import { isOutOfReach } from '#core/api/isOutOfReach.ts';
import { inTurn } from '#core/lib/inTurn.ts';
import { sameId } from '#core/lib/sameId.ts';
import { withoutDirectionMarks } from '#core/lib/withoutDirectionMarks.ts';
import type { Project } from '#core/records/project.ts';
import type { Task } from '#core/records/task.ts';
import type { StoredEntry } from '#core/records/vault.ts';
import { getTaskQuick } from '#core/services/tasks.ts';
import { needsVaultAccess } from '#core/services/vault.ts';
import { registerPersonalState } from '#core/session/personalState.ts';
import { currentSender, isStillSignedIn } from '#core/session/session.ts';
import { unsentRecords } from '#core/session/unsentRecords.ts';
import { toastNotification } from '#ui/toasts/toasts.ts';
import { readPlace, sendPersonal, sendShared } from '../../vault/entries/entryPlaces.ts';
import type { FollowingEntry } from './sealForProject.ts';

interface Following {
  /** Whose people can open them. */
  readonly projectId: Project['id'];
  readonly entries: readonly FollowingEntry[];
}

/**
 * What moved tasks still lack in the vault of their new project. The server has it only as the former one opens it, so it
 * stays on this machine, sealed, whatever becomes of the page.
 */
const unsent = unsentRecords<Following>('movedEntries');
const namesOf = (entries: readonly FollowingEntry[]) => [...new Set(entries.map(({ file }) => file.name))].join(', ');

/** Tasks whose entries this page has tried to save in vain. */
const refused = new Set<Task['id']>();
registerPersonalState(() => refused.clear());

/** Keeps entries until the server has them. To be called before the task moves. */
export function keepEntries(taskId: Task['id'], following: Following): void {
  if (following.entries.length === 0) return;
  unsent.keep(taskId, following, `Encrypted notes of ${namesOf(following.entries)}`);
}

/** The task has not moved. */
export const dropEntries = (taskId: Task['id']) => unsent.remove(taskId);

/** Saves what a closed page has left, and what this one could not. A task that is on its way is left alone. */
export const saveLeftEntries = () =>
  unsent.sendLeft(
    (taskId) => saveEntries(taskId),
    (taskId) => refused.has(taskId),
  );

/** Saves what a moved task lacks. Until that works the person is told and can try again. Resolves to whether it is all there. */
export function saveEntries(taskId: Task['id']): Promise<boolean> {
  const sender = currentSender();
  return inTurn(`vault entries of moved task ${taskId}`, async () => {
    const following = unsent.read(taskId);
    if (!following) return true;
    const now = await getTaskQuick(taskId);
    // It never arrived there, or has gone on: nobody could open them where it is.
    const isElsewhere = now.success ? !sameId(now.task.project_id, following.projectId) : isOutOfReach(now);
    const left: FollowingEntry[] = [];
    for (const entry of isElsewhere ? [] : following.entries) {
      if (!isStillSignedIn(sender)) break; // the next person must not get the rest
      if (!now.success || !(await isSaved(entry))) left.push(entry);
    }
    if (!isStillSignedIn(sender)) return true;
    refused.delete(taskId);
    if (left.length === 0) {
      dropEntries(taskId);
      return true;
    }
    refused.add(taskId);
    keepEntries(taskId, { ...following, entries: left });
    toastNotification(
      "Encrypted notes aren't saved yet",
      `The notes of ${withoutDirectionMarks(namesOf(left))} can't be opened in the task's new project yet. Click here to try again.`,
      () => void saveEntries(taskId),
      { autoClose: false, closeButton: false, draggable: false, toastId: unsent.placeOf(taskId) },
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
