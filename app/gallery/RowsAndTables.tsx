/*
 * Shows the list rows and tables of the design with fixed content. The task rows and the plain
 * table are drawn from constant tuples and hold no state; their amounts and due dates are finished
 * text, so nothing is computed or formatted. The one value worked out here is the tint of a row,
 * which depends on the theme. Paging and sorting are left to the table in the last specimen.
 */
import { Download, Play } from 'lucide-react';
import type { CSSProperties } from 'react';
import { lightenColor } from '#core/lib/colors.ts';
import type { SectionProps } from './sections.ts';
import { SortedTable } from './SortedTable.tsx';
import { Specimen } from './Specimen.tsx';

/**
 * Title, due text, status colour and whether the row is chosen. The const assertion keeps each
 * entry a tuple, so the destructured colour is a string and the last value a boolean; as plain
 * arrays they would all be string or boolean. The title is also the React key and has to be
 * unique.
 */
const TASKS = [
  ['Rebuild the trail-finder map with clustered pins', 'Due today', '#ffa500', false],
  ['Charter calendar: show the skipper next to each trip', 'Due in 9 days', '#00bfff', true],
  ['Booking form loses the chosen dentist', '2 days past due', '#ff6347', false],
] as const;

/**
 * Number, client, project, amount, badge class and status text, in the order in which the table
 * body takes them apart. The number serves as the row's key and in the label of its download
 * button, so it must not repeat. The badge class and the status are separate texts: changing one
 * calls for changing the other.
 */
const INVOICES = [
  ['2043', 'Birch & Co', 'Spring catalogue', '$8,400.00', 'badge-warning', 'Sent'],
  ['2042', 'Kestrel Outdoors', 'Trail finder', '$12,300.00', 'badge-danger', 'Open'],
  ['2039', 'Alder Bakery', 'Newsletter', '$411.10', 'badge-success', 'Paid'],
] as const;

/**
 * The theme is needed as a prop because the tint is calculated in script and handed to the
 * stylesheet as the custom property --tint. The cast is there since React's style type doesn't
 * know custom properties.
 */
export default function RowsAndTables({ isDark }: SectionProps) {
  return (
    <>
      <Specimen label="Rows: tinted by their status, the chosen one edged" className="tlm-rows">
        {TASKS.map(([title, due, color, isChosen]) => (
          <div
            key={title}
            className={`tlm-row ${isChosen ? 'is-selected' : ''}`}
            style={{ '--tint': lightenColor(color, 0.96, isDark) } as CSSProperties}
          >
            <button type="button" className="tlm-round" aria-label="Start timer">
              <Play className="tlm-i tlm-i-solid" />
            </button>
            <div className="min-w-0">
              <p className="truncate text-14 font-medium">{title}</p>
              <span className="tlm-badge badge-plain">{due}</span>
            </div>
          </div>
        ))}
      </Specimen>
      <Specimen label="Table" className="tlm-card overflow-x-auto">
        <table className="tlm-table">
          <thead>
            <tr>
              <th>Status</th>
              <th>#</th>
              <th>Recipient</th>
              <th className="is-num">Amount</th>
              <th className="text-right">Actions</th>
            </tr>
          </thead>
          <tbody>
            {INVOICES.map(([number, client, project, amount, badge, status]) => (
              <tr key={number}>
                <td>
                  <span className={`tlm-badge ${badge}`}>{status}</span>
                </td>
                <td className="font-medium">{number}</td>
                <td>
                  <span className="font-medium">{client}</span>
                  <small>{project}</small>
                </td>
                <td className="is-num font-medium">{amount}</td>
                <td>
                  <button
                    type="button"
                    className="tlm-btn btn-ghost btn-icon btn-sm ml-auto flex"
                    aria-label={`Download ${number}`}
                  >
                    <Download className="tlm-i tlm-i-14" />
                  </button>
                </td>
              </tr>
            ))}
          </tbody>
        </table>
      </Specimen>
      <Specimen label="Table that its heads sort, in pages" className="">
        <SortedTable />
      </Specimen>
    </>
  );
}
