/*
 * Loads the status of the connection and shows the sections that fit it. A single request feeds
 * the panel: its answer decides what is mounted, and the request itself goes to `Connection` along
 * with the answer. Coming back to the page after a while away reloads it, so a sign-in finished
 * elsewhere shows up here.
 */
import { getQuickBooksStatus } from '#core/services/quickBooks.ts';
import { useRefetchOnReturn } from '#ui/hooks/useRefetchOnReturn.ts';
import { Loaded } from '#ui/loading/Loaded.tsx';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { useRequest } from '#ui/loading/useRequest.ts';
import { Connection } from './panel/Connection.tsx';
import { ExpenseKindMappings } from './panel/ExpenseKindMappings.tsx';
import { ReviewedImports } from './panel/ReviewedImports.tsx';
import { SyncBalances } from './panel/SyncBalances.tsx';
import { SyncEverything } from './panel/SyncEverything.tsx';

/** Connects the company's QuickBooks, and brings over what is in it. */
export function QuickBooksPanel() {
  const status = useRequest('quickbooks/status', getQuickBooksStatus);
  // Some sign-in pages cut the tie to ours: nothing else tells then that they are done.
  useRefetchOnReturn(() => void status.reload(), { minHiddenTime: 3000 });
  // Syncing, imports and mappings are mounted only while the answer says connected; after a
  // disconnect they go, and their local state with them.
  return (
    <div tabIndex={-1} className="@container outline-none">
      <Loaded
        request={status}
        className="not-last:mb-3"
        skeleton={
          <div className="flex justify-center p-6">
            <Spinner size="lg" />
          </div>
        }
      >
        {(answer) => (
          <>
            <Connection request={status} status={answer} />
            {answer.connected && (
              <>
                <SyncEverything />
                <SyncBalances />
                <ReviewedImports />
                <ExpenseKindMappings />
              </>
            )}
          </>
        )}
      </Loaded>
    </div>
  );
}
