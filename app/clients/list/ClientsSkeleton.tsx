import type { Column } from '#ui/lists/column.ts';
import { DataTable } from '#ui/lists/DataTable.tsx';
import { CLIENT_WIDTHS } from './clientWidths.ts';

/** Pixels of the name and of the usage's words; without these, a client has no contract. */
const ROWS = [[92, 210], [132], [148, 260], [104, 330], [128, 280], [136, 230], [150], [118, 300]].map(
  ([name, use], id) => ({ id, name: name!, use }),
);

const bone = (width: number, className = 'h-3') => (
  <i className={`tlm-skeleton inline-block max-w-full rounded-chip ${className}`} style={{ width }} />
);

const COLUMNS: readonly Column<(typeof ROWS)[number]>[] = [
  {
    head: 'Client',
    ...CLIENT_WIDTHS.name,
    onPhone: 'title',
    cell: ({ name }) => <span className="flex h-6 items-center">{bone(name, 'h-3.5')}</span>,
  },
  { head: 'Contract', ...CLIENT_WIDTHS.contract, onPhone: 'whole', cell: ({ use }) => use && bone(54, 'h-5') },
  { head: 'Usage', ...CLIENT_WIDTHS.usage, onPhone: 'whole', cell: ({ use }) => use && bone(use) },
  { head: '', ...CLIENT_WIDTHS.guests, onPhone: 'key', cell: () => null },
];

/** Stands where the clients will. */
export const ClientsSkeleton = () => (
  <div aria-busy="true" aria-label="Loading clients" role="status">
    <div inert>
      <DataTable label="Clients" columns={COLUMNS} rows={ROWS} className="tlm-card p-0!" />
    </div>
  </div>
);
