/*
 * Unfolds a short list of an integration's latest requests and leads on to the full history. While
 * folded, the request has no key; unfolding gives it the integration's id, and the logs load. Two
 * things are kept up to date here: the logs through request.reload, and the rest of the page
 * through the parent's onRefresh. The history dialog stands outside the folded part, with its own
 * state.
 */
import { ChevronRight } from 'lucide-react';
import { useId, useState } from 'react';
import type { ProjectIntegration } from '#core/records/integration.ts';
import { getIntegrationLogs } from '#core/services/integrations.ts';
import { Loaded } from '#ui/loading/Loaded.tsx';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { useRequest } from '#ui/loading/useRequest.ts';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';
import { IntegrationLogLine } from './IntegrationLogLine.tsx';
import { IntegrationLogsDialog } from './IntegrationLogsDialog.tsx';

/**
 * With 25 entries the first 10 are drawn, in the order they came; the button for the full history
 * appears from one entry on.
 */
const MOST_LINES = 10;

interface RecentActivityProps {
  readonly integration: ProjectIntegration;
  /** Brings what else the page says of the integration up to date. */
  readonly onRefresh: () => Promise<void>;
}

/** The latest requests that came in, once somebody wants to see them. */
export function RecentActivity({ integration, onRefresh }: RecentActivityProps) {
  const { id } = integration;
  const listId = useId();
  const [isOpen, setIsOpen] = useState(false);
  const [isRefreshing, setIsRefreshing] = useState(false);
  const [showsAll, setShowsAll] = useState(false);
  // The undefined key is what holds the request back until somebody opens the list.
  const request = useRequest(isOpen ? String(id) : undefined, () => getIntegrationLogs(id));

  async function refresh() {
    // Disables the button below, so a second refresh can't start while one is running.
    setIsRefreshing(true);
    // Both run side by side, and the button stays busy until the slower one is done.
    await Promise.all([request.reload(), onRefresh()]);
    setIsRefreshing(false);
  }

  return (
    <div className="text-12">
      <button
        type="button"
        className="tlm-btn btn-ghost btn-sm -ml-2 text-ink-2"
        aria-expanded={isOpen}
        aria-controls={listId}
        onClick={() => {
          // isOpen still has its value from before the click, so this runs on unfolding and not on
          // folding. The logs need no call here, because the changed key loads them.
          if (!isOpen) void onRefresh();
          setIsOpen(!isOpen);
        }}
      >
        <ChevronRight className={`tlm-i tlm-i-14 transition-transform ${isOpen ? 'rotate-90' : ''}`} />
        Recent activity
      </button>
      {isOpen && (
        <div id={listId} className="mt-1">
          <Loaded request={request} skeleton={<Spinner />} failureText="Failed to load logs">
            {({ logs }) => {
              // Missing logs count as an empty list and lead to the hint instead of an error.
              const entries = logs?.data ?? [];
              return (
                <>
                  {entries.length === 0 && (
                    <p className="text-ink-3">
                      No webhook events yet. Once your integration fires, you'll see hits here.
                    </p>
                  )}
                  <ul>
                    {entries.slice(0, MOST_LINES).map((entry) => (
                      <IntegrationLogLine key={entry.id} entry={entry} />
                    ))}
                  </ul>
                  <div className="mt-1 -ml-2 flex gap-1">
                    <button
                      type="button"
                      className="tlm-btn btn-ghost btn-sm"
                      aria-busy={isRefreshing}
                      disabled={isRefreshing}
                      onClick={() => void refresh()}
                    >
                      Refresh
                    </button>
                    {entries.length > 0 && (
                      <button type="button" className="tlm-btn btn-ghost btn-sm" onClick={() => setShowsAll(true)}>
                        View full history
                      </button>
                    )}
                  </div>
                </>
              );
            }}
          </Loaded>
        </div>
      )}
      <FadeOut isOpen={showsAll} ms={300}>
        <IntegrationLogsDialog integration={integration} onClose={() => setShowsAll(false)} />
      </FadeOut>
    </div>
  );
}
