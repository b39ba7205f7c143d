import { callToQuestion } from '#core/desktop/callToQuestion.ts';
import { inTurn } from '#core/lib/inTurn.ts';
import { loadOnDemand } from '#core/lib/loadOnDemand.ts';
import { isStillSignedIn, type Sender } from '#core/session/session.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { whenNobodyWrites } from '#ui/keyboard/onTypingPause.ts';
import { toastError } from '#ui/toasts/toasts.ts';
import { uncommittedChanges } from '../projectRepositories.ts';
import { isNewSecret } from './changedFiles.ts';
import type { ChangesDialog } from './CommitChangesModal.tsx';
import { commitMessagePlace } from './commitMessagePlace.ts';
import type { ChangesDecision } from './useChangesDecision.ts';

export const UNREAD = "Couldn't read what has changed.";

let isAsking = false;

/**
 * Asks about the files that are changed when the questions before this one are answered, and tells what it can't read. New
 * files with secrets are no reason to ask again at each stop: they stay, and go along to any branch.
 */
export function askAboutChangesInTurn(
  dialog: Omit<ChangesDialog, 'changes'>,
  sender: Sender,
): Promise<ChangesDecision | 'nothing changed' | 'nothing read'> {
  if (isAsking) callToQuestion(); // that one has to be answered first
  return inTurn('changed files', async () => {
    await whenNobodyWrites(); // the note of the timer that runs by now, say
    const [changes, { askAboutChanges }] = await Promise.all([
      uncommittedChanges(dialog.projectId),
      loadOnDemand(() => import('./CommitChangesModal.tsx')),
    ]);
    if (!isStillSignedIn(sender)) return { mayGoOn: false, commits: [] };
    const { before } = dialog;
    const { repos, unread, branches } = changes;
    const isInPlace = (name: string) => before === 'checkout' && branches[name] === dialog.branch;
    const isWorthAsking = repos.some(
      ({ name, files }) => !before || (!isInPlace(name) && files.some((file) => !isNewSecret(file))),
    );
    if (isWorthAsking) {
      isAsking = true;
      return askAboutChanges({ ...dialog, changes }).finally(() => (isAsking = false));
    }
    if (unread.length === 0) {
      noteLeftCommit(dialog);
      return 'nothing changed';
    }
    // A checkout fails there next, and says so itself.
    if (before !== 'checkout' && before !== 'switch') {
      const failures = unread.map(({ name, message }) => `${name}: ${message}`);
      toastError(`${UNREAD} ${failures.join('\n')}`);
    }
    return 'nothing read';
  });
}

/** Notes the message of a commit that was made while its page was left or killed. */
function noteLeftCommit({ projectId, addToNotes }: Pick<ChangesDialog, 'projectId' | 'addToNotes'>): void {
  const place = commitMessagePlace(projectId);
  const message = unsentTexts.now().get(place)?.sent;
  if (!message || !addToNotes) return;
  addToNotes(message);
  unsentTexts.remove(place);
}
