import { useLocation, useNavigate } from 'react-router';
import { isPageBeingLeft, leavePage } from '#core/navigation/leavePage.ts';
import { replaceQuery } from '#core/navigation/replaceQuery.ts';
import type { InvoiceNumber } from '#core/records/invoice.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';

const KEY = 'id';

/** Marks a step of the history that was taken from the list, which is one step back then. */
const FROM_LIST = 'from the list';

/** The invoice that is open over the list, as the address names it. To open one is a step in the history: Back closes it. */
export function useOpenInvoice() {
  const { search, state } = useLocation();
  const navigate = useNavigate();
  return {
    number: (new URLSearchParams(search).get(KEY) || undefined) as InvoiceNumber | undefined,
    open: useSteadyCallback((number: InvoiceNumber) => {
      const query = new URLSearchParams(location.search); // as it says by now
      if (query.get(KEY) === number) return; // a double click would be two steps
      query.set(KEY, number);
      void navigate({ search: String(query) }, { state: FROM_LIST });
    }),
    close: useSteadyCallback(() => {
      if (isPageBeingLeft()) return;
      leavePage(() => {
        if (state === FROM_LIST) void navigate(-1);
        else replaceQuery((query) => query.delete(KEY));
      });
    }),
  };
}
