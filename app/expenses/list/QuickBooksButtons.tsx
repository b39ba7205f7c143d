/*
 * Offers two ways to get data from QuickBooks: a dialog that imports expenses, and a refresh that
 * fills in those already imported. Both buttons depend on the connection status, which is
 * requested on mounting and again when the user returns to the window. If it says that there is no
 * connection, either button leads to a question that can open the settings. After an import or a
 * refresh the list is reloaded, since its rows and figures may have changed.
 */
import { useState } from 'react';
import { useNavigate } from 'react-router';
import { QuickBooksExpenseImportModal } from '#components/quickbooks/imports/QuickBooksExpenseImportModal.tsx';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import { counted } from '#core/lib/counted.ts';
import { getQuickBooksStatus } from '#core/services/quickBooks.ts';
import { backfillQuickBooksExpenses } from '#core/services/quickBooksImport.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import { BusyButton } from '#ui/forms/BusyButton.tsx';
import { useRefetchOnReturn } from '#ui/hooks/useRefetchOnReturn.ts';
import { useRequest } from '#ui/loading/useRequest.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess, toastWarning } from '#ui/toasts/toasts.ts';
import type { ExpenseList } from './useExpenseList.ts';

const NOT_CONNECTED = "QuickBooks isn't connected.";
const REFRESH =
  'Fills in vendor and category from QuickBooks on expenses already imported. Nothing you set here is changed.';

/** Brings expenses from QuickBooks, and what it knows of those that are here. */
export function QuickBooksButtons({ list }: { readonly list: Pick<ExpenseList, 'filters' | 'reload'> }) {
  const navigate = useNavigate();
  const status = useRequest('quickbooks', getQuickBooksStatus);
  useRefetchOnReturn(() => void status.reload(), { minHiddenTime: 0 }); // people connect it in another window
  // Compared with `false` on purpose: while the status is loading or couldn't be had, `data` is
  // undefined, and the buttons then act as if connected instead of claiming that the connection is
  // missing.
  const isMissing = status.data?.connected === false;
  const [isImporting, setIsImporting] = useState(false);
  const [isRefreshing, setIsRefreshing] = useState(false);

  const connectFirst = async () => {
    const isMeant = await confirmed({
      title: NOT_CONNECTED,
      message: 'Connect it in the settings first. Its expenses can be imported then.',
      confirmLabel: 'Open settings',
      danger: false,
    });
    if (isMeant) void navigate('/settings?tab=quickbooks');
  };
  // Three outcomes: success and a missing answer both go on to the reload at the end, while a
  // refusal returns before it with its message.
  const refresh = async () => {
    // Of the filters, just the period limits the refresh. A kind or search chosen in the list has
    // no effect on it, and a period left open is passed on as empty texts.
    const { from, to } = list.filters;
    setIsRefreshing(true);
    const answer = await backfillQuickBooksExpenses({ since: from, until: to });
    setIsRefreshing(false);
    if (answer.success) {
      // An answer without a count is told like a count of 0, as nothing to fill in.
      const updated = answer.updated ?? 0;
      toastSuccess(
        updated > 0
          ? `Filled in ${counted(updated, 'expense')} from QuickBooks.`
          : 'Nothing to fill in: vendors and categories are all here.',
      );
    } else if (isUnanswered(answer)) toastWarning('There was no answer. The refresh may have finished.');
    else return toastFailure(answer, "Couldn't refresh from QuickBooks.");
    // Awaited after the busy state has ended, so the button can be used again while the list still
    // loads.
    await list.reload();
  };

  return (
    <>
      <HoverTooltip text={isMissing && NOT_CONNECTED} className="inline-flex">
        <button
          type="button"
          className="tlm-btn btn-secondary w-full max-md:px-2 max-md:text-12"
          onClick={() => (isMissing ? void connectFirst() : setIsImporting(true))}
        >
          Import from QuickBooks
        </button>
      </HoverTooltip>
      <HoverTooltip text={isMissing ? NOT_CONNECTED : REFRESH} className="inline-flex">
        <BusyButton
          className="btn-secondary w-full max-md:px-2 md:min-w-47 max-md:text-12"
          isBusy={isRefreshing}
          onClick={() => void (isMissing ? connectFirst() : refresh())}
        >
          {isRefreshing ? 'Refreshing…' : 'Refresh from QuickBooks'}
        </BusyButton>
      </HoverTooltip>
      <QuickBooksExpenseImportModal
        isOpen={isImporting}
        onClose={() => setIsImporting(false)}
        onImported={() => void list.reload()}
      />
    </>
  );
}
