import { HardDrive } from 'lucide-react';
import { useMemo } from 'react';
import { type Stat, StatCards } from '#components/operator/StatCards.tsx';
import { useOperatorRequest } from '#components/operator/useOperatorRequest.ts';
import { localMinute } from '#core/lib/localMinute.ts';
import type { PlatformStorage } from '#core/records/operator.ts';
import { getPlatformStorageUsage } from '#core/services/operator.ts';
import type { Column } from '#ui/lists/column.ts';
import { DataTable } from '#ui/lists/DataTable.tsx';
import { Loaded } from '#ui/loading/Loaded.tsx';
import { companyName } from './companyName.ts';

type StorageRow = PlatformStorage['companies'][number] & { readonly id: number };

const inGigabytes = (gb: number) => `${gb.toLocaleString()} GB`;

const COLUMNS: readonly Column<StorageRow>[] = [
  {
    head: 'Company',
    width: 160,
    grows: true,
    onPhone: 'title',
    cell: (row) => <span className="-my-0.5 block text-13 font-medium wrap-anywhere">{companyName(row)}</span>,
  },
  { head: 'Files', width: 120, kind: 'number', onPhone: 'fact', cell: ({ files }) => files.toLocaleString() },
  { head: 'Storage', width: 120, kind: 'number', onPhone: 'key', cell: ({ gb }) => inGigabytes(gb) },
];

const isMeasured = ({ source }: PlatformStorage) => source === 'bucket';

const figuresOf = (storage?: PlatformStorage): readonly Stat[] => [
  { label: 'Total storage', value: storage && inGigabytes(storage.totals.gb) },
  { label: 'Objects', value: storage?.totals.files.toLocaleString() },
  ...(storage && !isMeasured(storage)
    ? []
    : [{ label: 'Unattributed', value: storage && inGigabytes(storage.totals.unattributed_gb) }]),
];

function measurement({ measured_at, totals: { unattributed_files } }: PlatformStorage): string {
  const time = localMinute(measured_at);
  const measured = `Measured from the storage bucket${time ? ` on ${time}` : ''}.`;
  if (unattributed_files <= 0) return measured;
  return `${measured} ${unattributed_files.toLocaleString()} objects have no owner — either deleted in the app but left in storage, or uploaded by someone outside it.`;
}

/** What all companies' files take up, as it was measured last. */
export function FileStorage() {
  const request = useOperatorRequest('storage', getPlatformStorageUsage, "Couldn't load the file storage.");
  if (request.isRefused) return null;
  return (
    <section aria-labelledby="file-storage" className="mt-6">
      <h2 id="file-storage" className="mb-3 flex items-center gap-2 text-16 font-semibold">
        <HardDrive className="tlm-i text-ink-3" />
        File storage
      </h2>
      <Loaded request={request} skeleton={<StatCards stats={figuresOf()} />}>
        {(storage) => <Measured storage={storage} />}
      </Loaded>
    </section>
  );
}

function Measured({ storage }: { readonly storage: PlatformStorage }) {
  const { companies } = storage;
  const rows = useMemo(() => companies.map((company, id) => ({ ...company, id })), [companies]);
  return (
    <>
      <StatCards stats={figuresOf(storage)} />
      {isMeasured(storage) ? (
        <p className="text-12 text-ink-3">{measurement(storage)}</p>
      ) : (
        <p className="text-12 text-warning-ink">
          Not measured yet — run <code className="font-mono">php artisan storage:reconcile</code> to read the bucket.
        </p>
      )}
      {rows.length > 0 && (
        <div className="mt-4">
          <DataTable label="File storage by company" columns={COLUMNS} rows={rows} />
        </div>
      )}
    </>
  );
}
