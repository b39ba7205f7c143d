import { useMemo, useState } from 'react';
import { ReportFailure } from '#components/reports/ReportFailure.tsx';
import { DataTable } from '#ui/lists/DataTable.tsx';
import { accountColumns } from './accountColumns.tsx';
import { ACCOUNT_FILTERS, type AccountRow } from './accountRow.ts';
import { useAccounts } from './useAccounts.ts';

/** Every company with its status. */
export function Accounts() {
  const { data: accounts, failure, reload, toggle } = useAccounts();
  const [filter, setFilter] = useState<(typeof ACCOUNT_FILTERS)[number]>(ACCOUNT_FILTERS[0]);
  const rows = useMemo(() => accounts?.filter(filter.lets), [accounts, filter]);
  const columns = useMemo(() => accountColumns(toggle), [toggle]);
  return (
    <>
      <div role="group" aria-label="Status" className="tlm-segments mb-3 max-md:flex">
        {ACCOUNT_FILTERS.map((each) => (
          <button
            key={each.label}
            type="button"
            className="tlm-segment"
            aria-pressed={each === filter}
            onClick={() => setFilter(each)}
          >
            {each.label}
            {failure === undefined || accounts ? (
              <span className="min-w-[1ch] font-normal">{accounts?.filter(each.lets).length}</span>
            ) : null}
          </button>
        ))}
      </div>
      <DataTable
        label="Accounts"
        className="tlm-card is-roomy"
        columns={columns}
        rows={rows}
        lookOf={lookOf}
        failure={
          failure !== undefined && (
            <ReportFailure
              what="the companies"
              failure={failure}
              shown={accounts && 'those loaded before'}
              onRetry={reload}
            />
          )
        }
        empty={filter.label === 'All' ? 'No companies yet' : `No ${filter.label.toLowerCase()} companies`}
      />
    </>
  );
}

const lookOf = ({ status }: AccountRow) => (status === 1 ? undefined : 'omitted');
