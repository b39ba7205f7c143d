/*
 * Shows whether QuickBooks is connected and offers to connect, reconnect or disconnect. Signing in
 * is left to its hook, which works on the same request that this component changes or reloads
 * after disconnecting. So there is one record of the status, and the view follows from it.
 */
import { CircleCheck, CircleDashed, Link, RefreshCw, Unplug } from 'lucide-react';
import { useState } from 'react';
import { explained } from '#core/api/explained.ts';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import { readInstant } from '#core/lib/time.ts';
import type { QuickBooksStatus } from '#core/records/accounting.ts';
import { disconnectQuickBooks } from '#core/services/quickBooks.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import { BusyButton } from '#ui/forms/BusyButton.tsx';
import type { RequestState } from '#ui/loading/useRequest.ts';
import { passFocusOn } from '#ui/overlay/passFocusOn.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { useQuickBooksSignIn } from './useQuickBooksSignIn.ts';

const QUESTION = {
  title: 'Disconnect QuickBooks?',
  message:
    'Are you sure you want to disconnect QuickBooks? Existing synced invoices will keep their QuickBooks IDs but new syncs will require reconnection.',
  confirmLabel: 'Disconnect',
};

interface ConnectionProps {
  /**
   * Needed beside `status`, because the steps below write to the request or load it again, while
   * `status` is only read.
   */
  readonly request: RequestState<QuickBooksStatus>;
  readonly status: QuickBooksStatus;
}

/** Whether QuickBooks is connected, and the steps that change it. */
export function Connection({ request, status }: ConnectionProps) {
  const { connected, realm_id, connected_at } = status;
  // `openAgain` is also the sign that a sign-in is under way: the notice shows for as long as it
  // is there. The status element around the notice is always rendered, since screen readers
  // announce text reliably only when it enters a live region that already exists.
  const { isConnecting, connect, openAgain, cancel } = useQuickBooksSignIn(request);
  // Apart from `isConnecting`, so that each button shows only its own work.
  const [isDisconnecting, setIsDisconnecting] = useState(false);
  // Undefined when there is no readable time, and then the date is left out. Otherwise it is
  // written in the time zone and manner of the browser.
  const since = readInstant(connected_at)?.toDate().toLocaleDateString();

  const disconnect = async () => {
    // The button turns busy only after the answer, so backing out leaves nothing to reset.
    if (!(await confirmed(QUESTION))) return;
    setIsDisconnecting(true);
    const answer = await disconnectQuickBooks();
    // Comes before the outcome is looked at, so that success and failure both release the button.
    setIsDisconnecting(false);
    if (!answer.success) {
      toastFailure(explained(answer), 'Failed to disconnect');
      if (isUnanswered(answer)) void request.reload(); // it may be done all the same
      return;
    }
    // The new status is written straight into the request, without asking the server again. The
    // ids are cleared along with `connected`, so nothing of the former connection is left in the
    // data.
    request.change(() => ({ success: true, connected: false, realm_id: null, connected_at: null }));
    toastSuccess('QuickBooks disconnected');
  };

  return (
    <>
      <p className="flex flex-wrap items-center gap-x-5 gap-y-1 text-12 text-ink-3">
        <span className={`flex items-center gap-1.5 text-13 font-medium ${connected ? 'text-success-ink' : ''}`}>
          {connected ? <CircleCheck className="tlm-i" /> : <CircleDashed className="tlm-i" />}
          {connected ? 'Connected to QuickBooks' : 'Not connected'}
        </span>
        {connected && <span>Realm ID: {realm_id}</span>}
        {connected && since && <span>Connected: {since}</span>}
      </p>
      <div className="my-3 flex flex-wrap gap-2">
        <BusyButton
          Icon={connected ? RefreshCw : Link}
          className={connected ? 'btn-secondary' : 'btn-primary'}
          isBusy={isConnecting}
          onClick={() => void connect()}
        >
          {connected ? 'Reconnect' : isConnecting ? 'Connecting...' : 'Connect QuickBooks'}
        </BusyButton>
        {connected && (
          <BusyButton
            Icon={Unplug}
            className="bg-danger-tint text-danger-ink"
            isBusy={isDisconnecting}
            onClick={() => void disconnect()}
          >
            Disconnect
          </BusyButton>
        )}
      </div>
      <div role="status">
        {openAgain && (
          <div className="tlm-notice mb-3 flex-wrap">
            <span className="min-w-0 flex-1 basis-70">
              Waiting for you to sign in to QuickBooks in your browser. If no page opened there, open it from here.
            </span>
            <button ref={passFocusOn} type="button" className="tlm-btn btn-secondary btn-sm" onClick={openAgain}>
              Open the page
            </button>
            <button ref={passFocusOn} type="button" className="tlm-btn btn-ghost btn-sm" onClick={cancel}>
              Cancel
            </button>
          </div>
        )}
      </div>
      <p className="text-12 leading-[18px] text-ink-3">
        Connecting QuickBooks allows you to sync invoices from Tallowmere to QuickBooks Online. Payments recorded in
        QuickBooks will automatically sync back.
      </p>
    </>
  );
}
