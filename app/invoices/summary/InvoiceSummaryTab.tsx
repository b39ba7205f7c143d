/*
 * Loads the invoice summary and shows it as a table of clients, with tools for year, order and
 * profit above it. Year, order and the profit switch are local state applied to the answer already
 * there, so changing them asks the server for nothing. `summaryLines` turns the answer into rows
 * and `summaryColumns` gives the columns. One order holds at a time, set either from the select or
 * by a click on a head.
 */
import { useMemo, useState } from 'react';
import { useMoneyText } from '#components/presentation/useMoneyText.ts';
import { ReportFailure } from '#components/reports/ReportFailure.tsx';
import { addAmounts } from '#core/lib/money.ts';
import type { SortDirection } from '#core/records/sortDirection.ts';
import { getInvoiceSummary } from '#core/services/invoices.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { useMediaQuery } from '#ui/hooks/useMediaQuery.ts';
import { useRefetchOnReturn } from '#ui/hooks/useRefetchOnReturn.ts';
import { DataTable } from '#ui/lists/DataTable.tsx';
import { useRequest } from '#ui/loading/useRequest.ts';
import type { ClientOrder, SortChoice, SortedHead } from './sortClients.ts';
import { summaryColumns } from './summaryColumns.tsx';
import { summaryLines } from './summaryLines.ts';
import { SummaryTools } from './SummaryTools.tsx';
import type { ChosenYear } from './yearFigures.ts';

interface InvoiceSummaryTabProps {
  /** It stays while another tab is in view. */
  readonly isShown: boolean;
  /** Counts what has changed on the page, such as invoices that were made: each time it loads again. */
  readonly changes: number;
}

/** What each client was billed, and what of it is paid. */
export function InvoiceSummaryTab({ isShown, changes }: InvoiceSummaryTabProps) {
  const { state } = useAppContext();
  const isDark = state.dark;
  const moneyText = useMoneyText();
  const isPhone = useMediaQuery('(width < 48rem)');
  // The key is the count of changes as text, so going from 3 to 4 makes a new key; a hidden tab
  // has none. Year and order are not in the key because the request does not depend on them.
  const { data, previous, isLoading, failure, reload } = useRequest(isShown ? `${changes}` : undefined, (signal) =>
    getInvoiceSummary(0, 10, 'created_at', 'desc', '', '', signal),
  );
  useRefetchOnReturn(() => void reload(), { minHiddenTime: 0, enabled: isShown });
  // While there is no new answer the one before stays in use. So the table shows itself as loading
  // only when it has neither, and a failure can stand together with the earlier rows.
  const answer = data ?? previous;
  const summary = answer?.summary;

  const [year, setYear] = useState<ChosenYear>('all');
  const [choice, setChoice] = useState<SortChoice | ''>('');
  // Kept apart from `choice` because a head can set it too. Undefined leaves the clients as the
  // server sent them.
  const [order, setOrder] = useState<ClientOrder>();
  /** One for all heads: each click turns it round, whichever head had the one before. */
  const [direction, setDirection] = useState<SortDirection>('asc');
  const [hasProfit, setHasProfit] = useState(false);

  // The empty option only empties the select: `order` stays, so the rows remain as they were last
  // sorted.
  const sortByChoice = (chosen: SortChoice | '') => {
    setChoice(chosen);
    if (chosen) setOrder({ choice: chosen });
  };
  // `turned` is worked out first because `direction` keeps its old value until the next render. As
  // it starts at "asc", the first click sorts down. The select is emptied, since its choice no
  // longer applies.
  const sortByHead = (head: SortedHead) => {
    const turned = direction === 'asc' ? 'desc' : 'asc';
    setDirection(turned);
    setChoice('');
    setOrder({ head, direction: turned });
  };

  // Undefined until an answer is there. An empty summary is still an array and gives an empty list
  // of lines.
  const lines = useMemo(() => summary && summaryLines(summary, year, order), [summary, year, order]);
  // Adds up all clients of the answer, also those without a row in the chosen year. A client with
  // no profit for that year counts as 0.
  const profit = summary && addAmounts(summary.map(({ profits }) => profits[year] ?? 0));
  // This text is also the switch for the column: undefined leaves it out. Being a string, it is
  // compared by value below, so the columns change only with the text or the theme.
  const profitHead = hasProfit ? `Profit(${moneyText(profit, 'profit', 'plain')})` : undefined;
  const columns = useMemo(() => summaryColumns(profitHead, isDark), [profitHead, isDark]);

  // Stands after all hooks, which React needs in the same order on every render. The chosen year
  // and order thus outlast a visit to another tab.
  if (!isShown) return null;
  return (
    <>
      <SummaryTools
        years={answer?.invoice_years.map((one) => one.year) ?? []}
        year={year}
        onYear={setYear}
        choice={choice}
        onChoice={sortByChoice}
        hasProfit={hasProfit}
        onProfit={setHasProfit}
      />
      <DataTable
        label="Clients"
        columns={columns}
        rows={lines}
        sorting={
          isPhone
            ? undefined // "Sort By:" is right above it
            : {
                key: order && 'head' in order ? order.head : undefined,
                direction,
                // The cast holds because `SummaryColumn` allows no other sort keys.
                onSort: (key) => sortByHead(key as SortedHead),
              }
        }
        isLoading={isLoading && !answer}
        failure={
          failure !== undefined && (
            <ReportFailure
              what="the summary"
              failure={failure}
              shown={answer && 'what was there before'}
              onRetry={reload}
            />
          )
        }
        empty="No list exist"
      />
    </>
  );
}
