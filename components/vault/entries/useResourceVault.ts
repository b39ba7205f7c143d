/*
 * Loads the shared and personal entries of one vault resource, opens them with the vault key and
 * carries out changes to them. The stored places live in the request's data, and the opened
 * entries are derived from them, so a change shows by replacing the places. Saving and deleting
 * both go through store, which seals first, waits its turn, sends, and then tells the person how
 * it went. A refusal empties the data and calls onRefused, while other failures lead to a new
 * reading.
 */
import { useMemo } from 'react';
import { useProjectName } from '#components/projects/useProjectName.ts';
import { inTurn } from '#core/lib/inTurn.ts';
import { withoutDirectionMarks } from '#core/lib/withoutDirectionMarks.ts';
import type { Project } from '#core/records/project.ts';
import type { ServiceResult } from '#core/records/result.ts';
import type { VaultResource } from '#core/services/vault.ts';
import { currentSender, isStillSignedIn } from '#core/session/session.ts';
import { useConfirmDelete } from '#ui/dialogs/useConfirmDelete.ts';
import { useRefetchOnReturn } from '#ui/hooks/useRefetchOnReturn.ts';
import { useRequest } from '#ui/loading/useRequest.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastError, toastSuccess } from '#ui/toasts/toasts.ts';
import type { EntryKind, EntryOf, ResourceVault } from './entries.ts';
import { ChangedMeanwhile, NotStored, type Place, readPlace } from './entryPlaces.ts';
import { openEntries, type StoredPlaces } from './openEntries.ts';
import { deleteEntry, type EntryChange, saveEntry } from './saveEntry.ts';
import { sealEntry } from './sealEntry.ts';

export interface OpenResource {
  readonly resource: VaultResource;
  readonly projectId: Project['id'];
  /** The opened key of the project's vault. None while it is on its way, and once it was taken from the person. */
  readonly vaultKey: string | undefined;
  /** The server no longer lets the person into this vault: key and entries must go. */
  readonly onRefused: () => void;
}

/** The logins and notes of one file, link or note. What is opened of them goes with the component, which a lock takes away. */
export function useResourceVault({ resource, projectId, vaultKey, onRefused }: OpenResource): ResourceVault {
  // Names both the request and the queue in store, so changes to one resource wait for each other
  // and those to different resources do not.
  const name = `vault entries of ${projectId} ${resource.resource_type} ${resource.id}`;
  // Without a key there is no name to ask under, and the status below stays at loading.
  const request = useRequest(vaultKey && name, async (signal) => {
    const answer = await readPlaces(resource);
    // Success without places is how readPlaces reports a refusal. An aborted reading no longer
    // speaks for what is shown, so it must not lock the person out.
    if (answer.success && !answer.places && !signal.aborted) onRefused();
    return answer;
  });
  useRefetchOnReturn(() => void request.reload());
  const places = request.data?.places;
  // Opens everything again only when the key or the places change, not at each render. Once the
  // key is gone, the result is undefined and the lists below are empty.
  const opened = useMemo(() => (vaultKey && places ? openEntries(places, vaultKey) : undefined), [vaultKey, places]);
  const confirmDelete = useConfirmDelete();
  const projectName = useProjectName(projectId) ?? 'this project';

  const confirmMove = (place: Place, kind: EntryKind, label: string) =>
    new Promise<boolean>((resolve) => {
      const name = nameOf(kind, label);
      const isLost = place === 'personal';
      confirmDelete({
        title: isLost ? `Make ${name} personal?` : `Share ${name}?`,
        message: isLost
          ? `Everybody else in ${projectName} will lose it.`
          : `Everybody in ${projectName} will read it.`,
        confirmLabel: isLost ? 'Make personal' : 'Share',
        onConfirm: () => resolve(true),
        onCancel: () => resolve(false),
      });
    });

  /** Does one change after the other. `seal` runs at once, so that a change that waits holds nothing opened. */
  async function store<Kind extends EntryKind>(
    kind: Kind,
    entry: EntryOf[Kind],
    seal: (key: string) => (change: EntryChange) => Promise<void>,
    words: Words,
  ): Promise<boolean> {
    // Taken before the wait. By the time the turn comes, somebody else may have signed in, and the
    // change must not go out under their name.
    const sender = currentSender();
    // Replaces just the place that was written, in the newest data, so a move can report its two
    // places one by one. After a refusal there are no places, and nothing is put back.
    const onStored: EntryChange['onStored'] = (place, lists) =>
      request.change((now) => (now.places ? { ...now, places: { ...now.places, [place]: lists } } : now));
    try {
      // Thrown inside the try, so it ends as an ordinary failure: a message, a new reading and
      // false.
      if (!vaultKey || !places) throw new Error('It is not known what is stored');
      const send = seal(vaultKey);
      await inTurn(name, async () => {
        if (!isStillSignedIn(sender)) throw new NotStored('shared', { success: false, signedOut: true });
        await send({ resource, kind, opened: entry, onStored });
      });
      toastSuccess(words.done);
      return true;
    } catch (error) {
      notifyFailure(error, words);
      if (error instanceof NotStored && error.isRefused) {
        // Leaves the data without places, which empties the lists at once, whatever the caller
        // does with the key.
        request.change(() => ({ success: true }));
        onRefused();
      } else void request.reload();
      return false;
    }
  }

  return {
    status: opened ? 'ready' : request.failure !== undefined ? 'failed' : 'loading',
    logins: opened?.logins ?? [],
    notes: opened?.notes ?? [],
    unopened: opened?.unopened ?? 0,
    lacksPersonal: opened !== undefined && !places?.personal,
    reload: () => void request.reload(),
    saveVaultEntry: async (kind, typed, entry) => {
      const place = typed.isPersonal ? 'personal' : 'shared';
      // A new entry has nothing stored, so it is never a move. A stored shared login that is typed
      // as personal is one: place is then 'personal', and the person is asked first.
      const isMove = entry.stored && entry.isPersonal !== typed.isPersonal;
      if (isMove && !(await confirmMove(place, kind, typed.label))) return false;
      const seal = (key: string) => {
        // Sealed once, outside the returned function, so what waits in the queue sends this result
        // and not the typed text.
        const sealed = sealEntry(kind, typed, entry, key);
        return (change: EntryChange) => saveEntry(change, place, sealed);
      };
      return store(kind, entry, seal, {
        done: isMove ? `Moved to ${place} vault` : `${typed.isPersonal ? 'Personal' : 'Shared'} ${kind} saved`,
        failed: `Failed to save ${place} item`,
        changed: `This ${kind} was changed or deleted elsewhere meanwhile, so yours was not saved. Copy what you typed, then close the form to see what is there now.`,
      });
    },
    deleteVaultEntry: (kind, entry) => {
      const words = {
        done: entry.isPersonal ? `Personal ${kind} deleted` : `${kind === 'login' ? 'Login' : 'Note'} deleted`,
        failed: `Failed to delete ${entry.isPersonal ? 'personal' : 'shared'} item`,
        changed: `This ${kind} was changed elsewhere meanwhile, so it was not deleted. Look at it before you try again.`,
      };
      confirmDelete({
        title: `Delete ${nameOf(kind, entry.label)}?`,
        message: `Are you sure you want to delete this ${kind}? This action cannot be undone.`,
        // Deleting has nothing to seal, so the key is ignored. Returning the promise lets the
        // dialog wait for the outcome.
        onConfirm: () => store(kind, entry, () => deleteEntry, words),
      });
    },
  };
}

const nameOf = (kind: EntryKind, label: string) => (label ? `"${withoutDirectionMarks(label)}"` : `this ${kind}`);

/** Without places, the person is no longer let into the vault. */
async function readPlaces(resource: VaultResource): Promise<ServiceResult<{ readonly places?: StoredPlaces }>> {
  // A failure becomes a value, so one place that fails does not hide what the other has to say.
  const read = (place: Place) => readPlace(resource, place).catch((failure: NotStored) => failure);
  const [shared, personal] = await Promise.all([read('shared'), read('personal')]);
  // Comes before the other checks: a refusal of either place closes the whole vault, even if the
  // other could be read.
  if ([shared, personal].some((found) => found instanceof NotStored && found.isRefused)) return { success: true };
  if (shared instanceof NotStored) {
    console.warn('Failed to load vault data:', shared.answer.error);
    return shared.answer;
  }
  if (!(personal instanceof NotStored)) return { success: true, places: { shared, personal } };
  console.warn('Failed to load personal vault data:', personal.answer.error);
  // The shared entries are still worth showing. The absent personal place is what sets
  // lacksPersonal.
  return { success: true, places: { shared } };
}

/** What the person is told of a change. */
interface Words {
  readonly done: string;
  readonly failed: string;
  readonly changed: string;
}

function notifyFailure(error: unknown, { failed, changed }: Words): void {
  if (error instanceof ChangedMeanwhile) return toastError(changed);
  // An error of any other kind leaves place and answer undefined and ends in the general message
  // below.
  const { place, answer } = error instanceof NotStored ? error : {};
  if (place === 'shared') return toastFailure({ ...answer, message: answer!.error }, 'Failed to save vault data');
  console.warn(`${failed}:`, answer?.error ?? error);
  toastFailure({ ...answer, message: undefined }, failed);
}
