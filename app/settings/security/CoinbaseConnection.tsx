/*
 * Shows the existing connection, lets the person end it, and holds the list of accounts to pay
 * from. Disconnecting runs from a question through the request to `onDisconnected`, on which the
 * card puts the form in place of all this. The status belongs to the card: this component changes
 * none of it, but reports what happened or calls `reload`.
 */
import { CircleCheck } from 'lucide-react';
import { useState } from 'react';
import { explained } from '#core/api/explained.ts';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import { repeatable } from '#core/api/repeatable.ts';
import { readInstant } from '#core/lib/time.ts';
import type { CoinbaseAccount, CoinbaseStatus } from '#core/records/coinbase.ts';
import { disconnectCoinbase } from '#core/services/coinbase.ts';
import { inShownCompany } from '#core/session/inShownCompany.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import { BusyButton } from '#ui/forms/BusyButton.tsx';
import { useRefetchOnReturn } from '#ui/hooks/useRefetchOnReturn.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { SettingsEntry } from '../SettingsEntry.tsx';
import { CoinbaseAccounts } from './CoinbaseAccounts.tsx';

interface CoinbaseConnectionProps {
  readonly status: CoinbaseStatus;
  readonly onChosen: (id: CoinbaseAccount['id']) => void;
  /**
   * Called once the server has confirmed, and not when the person merely agrees.
   */
  readonly onDisconnected: () => void;
  /**
   * Asks for the status again: on return to the page, after a disconnect without an answer, and
   * when choosing an account fails.
   */
  readonly reload: () => unknown;
}

const QUESTION = {
  title: 'Disconnect Coinbase?',
  message: 'The stored key is deleted and reconciliation stops.',
  confirmLabel: 'Disconnect',
};

export function CoinbaseConnection({ status, onChosen, onDisconnected, reload }: CoinbaseConnectionProps) {
  const { getItem } = useAppContext();
  const { label, account_id, connected_at } = status;
  const [isDisconnecting, setIsDisconnecting] = useState(false);
  // The connection may have been ended elsewhere in the meantime.
  useRefetchOnReturn(reload);
  // Stays undefined when `readInstant` gives nothing for the date, and the "connected" part is
  // then left out of the details.
  const since = readInstant(connected_at)?.toDate().toLocaleDateString();

  const disconnect = async () => {
    // A no ends here, before the button turns busy or anything is sent.
    if (!(await confirmed(QUESTION))) return;
    setIsDisconnecting(true);
    // `disconnectCoinbase` is passed on, not called, so that `repeatable` decides when it runs.
    // The user data is read after the question is answered, not when the dialog opened.
    const answer = await inShownCompany(getItem('userData'), () => repeatable(disconnectCoinbase));
    // Has to come before `onDisconnected`, which takes this component off the page, and it frees
    // the button for another try after a failure.
    setIsDisconnecting(false);
    if (!answer.success) {
      toastFailure(explained(answer), "Couldn't disconnect.");
      // With a plain refusal the connection still stands as shown, so there is nothing to ask for.
      if (isUnanswered(answer)) void reload(); // it may be done all the same
      return;
    }
    toastSuccess('Coinbase disconnected.');
    // Comes last: the card now shows the form, and this component goes.
    onDisconnected();
  };

  // The same `account_id` feeds the line of details and the badge in the list, so both change
  // together when an account is chosen. Without one, the details say that none is chosen yet.
  return (
    <div className="-mt-2">
      <SettingsEntry
        Icon={CircleCheck}
        name={label || 'Coinbase'}
        details={
          <>
            {account_id ? `Paying from account ${account_id}` : 'No account chosen yet'}
            {since && ` · connected ${since}`}
          </>
        }
      >
        <HoverTooltip
          text="Deletes the stored key and stops reconciliation. Payments already recorded are kept."
          className="-mr-3 inline-flex flex-none"
        >
          <BusyButton className="btn-ghost text-danger-ink" isBusy={isDisconnecting} onClick={() => void disconnect()}>
            Disconnect
          </BusyButton>
        </HoverTooltip>
      </SettingsEntry>
      <h3 className="mt-3 mb-1 font-medium">Which account do you pay workers from?</h3>
      <CoinbaseAccounts chosenId={account_id} onChosen={onChosen} reload={reload} />
      <p className="mt-3 text-12 leading-[18px] text-ink-3">
        Next, add each worker's payout address on the Payable page under the Coinbase tab. Sends are matched to people
        by address, so a worker without one cannot be matched.
      </p>
    </div>
  );
}
