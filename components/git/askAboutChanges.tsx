import { desktopBridge } from '#core/desktop/desktopBridge.ts';
import { openDialog } from '#core/feedback/openDialog.ts';
import { type ChangesDialog, CommitChangesModal } from './CommitChangesModal.tsx';
import type { ChangesDecision } from './useChangesDecision.ts';

/** Resolves to what the person decided; after a sign-out to a refusal, so that nothing is done in their name. */
export async function askAboutChanges(question: ChangesDialog): Promise<ChangesDecision> {
  const { title = 'Commit Changes?', description = '' } = question;
  // Who has stopped a timer in the tray would not see that it waits for an answer.
  if (!document.hasFocus()) desktopBridge()?.showNotification?.(title, description, {});
  let decision: ChangesDecision = { mayGoOn: false, commits: [] };
  await openDialog((close) => (
    <CommitChangesModal
      {...question}
      onDecide={(made) => {
        decision = made;
        close();
      }}
    />
  ));
  return decision;
}
