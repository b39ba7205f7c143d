import { Cpu } from 'lucide-react';
import { useMemo, useState } from 'react';
import { OperatorPage } from '#components/operator/OperatorPage.tsx';
import { RefreshButton } from '#components/operator/RefreshButton.tsx';
import { Refreshing } from '#components/operator/Refreshing.tsx';
import { StatCards } from '#components/operator/StatCards.tsx';
import { useOperatorRequest } from '#components/operator/useOperatorRequest.ts';
import { ReportFailure } from '#components/reports/ReportFailure.tsx';
import { formatMoney } from '#core/lib/formatMoney.ts';
import { getPlatformAiUsage } from '#core/services/operator.ts';
import { DataTable } from '#ui/lists/DataTable.tsx';
import { FileStorage } from './FileStorage.tsx';
import { usageColumns } from './usageColumns.tsx';

const WINDOWS = [7, 30, 90];

const EMPTY = (
  <p className="max-w-130 px-3 text-center">
    No AI usage in this window. It fills in as the support assistant and importer run (they use our API key). Needs the{' '}
    <code className="font-mono">ai_usage_events</code> migration run.
  </p>
);

/** What the models and the files of all companies cost us. */
export default function AiUsagePage() {
  const [days, setDays] = useState(30);
  const request = useOperatorRequest(String(days), (signal) => getPlatformAiUsage(days, signal));
  const { data, previous, previousKey, failure, isAsking, isRefused, reload } = request;
  const shown = data ?? previous;
  const shownDays = data || !previous ? days : previousKey;
  const rows = useMemo(() => shown?.companies.map((company, id) => ({ ...company, id })), [shown]);
  const none = failure === undefined ? undefined : null;

  return (
    <OperatorPage
      Icon={Cpu}
      title="AI usage & cost"
      isRefused={isRefused}
      tools={
        <>
          <fieldset className="tlm-segments" aria-label="Days">
            {WINDOWS.map((each) => (
              <button
                key={each}
                type="button"
                className="tlm-segment"
                aria-pressed={each === days}
                onClick={() => setDays(each)}
              >
                {each}d
              </button>
            ))}
          </fieldset>
          <RefreshButton request={request} isSmall />
        </>
      }
    >
      <Refreshing isOn={isAsking && shown !== undefined}>
        <StatCards
          stats={[
            { label: `Total cost (${shownDays}d)`, value: shown ? formatMoney(shown.totals.cost_usd, 'local') : none },
            { label: 'Model calls', value: shown ? shown.totals.calls.toLocaleString() : none },
            { label: 'Companies', value: shown ? shown.companies.length.toLocaleString() : none },
          ]}
        />
        <DataTable
          label="AI usage by company"
          columns={usageColumns}
          rows={rows}
          empty={EMPTY}
          failure={
            failure !== undefined && (
              <ReportFailure
                what="AI usage"
                failure={failure}
                shown={shown && `the last ${shownDays} days`}
                onRetry={reload}
              />
            )
          }
        />
      </Refreshing>
      <FileStorage />
      <p className="mt-6 text-12 text-ink-3">
        Costs are stored at time of use (per-model rates in config). Metered paths use our API key — support bot &
        importer. Runner/worker run on the user’s own Claude subscription and aren’t billed here.
      </p>
    </OperatorPage>
  );
}
