/*
 * Shows an invoice that can be printed from the page. The button calls the browser's print dialog,
 * and the classes no-print and print-only mark what belongs to just one of screen and paper.
 */
import { Printer } from 'lucide-react';
import { Specimen } from './Specimen.tsx';

/**
 * The values are finished texts, and nothing here calculates them: 18.00 at 140 makes $2,520.00,
 * so a changed quantity needs its amount changed too. The date serves as the row key and must stay
 * unique.
 */
const LINES = [
  ['2026-10-05', 'Page templates for 64 pages', '18.00', '$2,520.00'],
  ['2026-10-14', 'Product photographs: cut and colour', '16.25', '$2,275.00'],
  ['2026-10-21', 'Price list import', '10.25', '$1,435.00'],
] as const;

export default function Print() {
  return (
    <Specimen label="Light in both themes, as on paper" className="tlm-light tlm-card overflow-x-auto p-4">
      <div className="mb-3 flex items-center gap-2">
        <h4 className="flex-1 text-16 font-semibold">Invoice 2043</h4>
        <button type="button" className="no-print tlm-btn btn-secondary" onClick={() => window.print()}>
          <Printer className="tlm-i" />
          Print
        </button>
        <span className="print-only">Only on paper</span>
      </div>
      <table className="tlm-table">
        <thead>
          <tr>
            <th>Date</th>
            <th>Description</th>
            <th className="is-num">Qty</th>
            <th className="is-num">Price</th>
          </tr>
        </thead>
        <tbody>
          {LINES.map(([date, text, hours, price]) => (
            <tr key={date}>
              <td className="whitespace-nowrap">{date}</td>
              <td>{text}</td>
              <td className="is-num">{hours}</td>
              <td className="is-num">{price}</td>
            </tr>
          ))}
        </tbody>
      </table>
    </Specimen>
  );
}
