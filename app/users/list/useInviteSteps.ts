import { useContext, useMemo, useRef } from 'react';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import { makeUuid } from '#core/lib/makeUuid.ts';
import type { PendingInvite } from '#core/records/person.ts';
import { deletePendingInvite, reinviteUser } from '#core/services/members.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import type { InviteSteps } from './InviteActions.tsx';
import { toastRefusal } from './toastRefusal.ts';

/** What owners do with an invitation. Whatever fails has the list loaded anew by `reload`: somebody may have been faster. */
export function useInviteSteps(reload: () => Promise<void>): InviteSteps {
  const store = useContext(StoreContext)!;
  /** Of those that were sent again without an answer: the next try is the same request. */
  const tokens = useRef(new Map<PendingInvite['id'], string>());
  return useMemo(
    () => ({
      async onResend({ id, name, email }) {
        const token = tokens.current.get(id) ?? makeUuid();
        const answer = await reinviteUser({ invite_id: id, name, email, token });
        if (!answer.success && isUnanswered(answer)) tokens.current.set(id, token);
        else tokens.current.delete(id);
        if (answer.success) return toastSuccess('Resend invite successfully.');
        toastRefusal('Failed to resend invite.', answer);
        void reload();
      },
      async onDelete({ id }) {
        const answer = await deletePendingInvite(id);
        if (answer.success) store.setItemFn('pending_invites', (invites) => invites.filter((one) => one.id !== id));
        else await reload();
        // The answer may have been lost on its way back.
        const isDone =
          answer.success || (isUnanswered(answer) && !store.now().pending_invites.some((one) => one.id === id));
        if (isDone) return toastSuccess('Delete invite successfully.');
        toastRefusal('Failed to delete invite.', answer);
      },
    }),
    [store, reload],
  );
}
