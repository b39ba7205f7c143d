/*
 * Draws the lines of one project under a head with its hours and amount, which the group brings
 * along already summed.
 */
import type { ProjectLines } from '#core/lib/invoices/groupLines.ts';
import { totalToDecimal } from '#core/lib/money.ts';
import { formatClientProjectTitle } from '#core/lib/names.ts';
import type { InvoiceLine } from '#core/records/invoice.ts';
import { GroupHead } from './GroupHead.tsx';
import { LineGroup } from './LineGroup.tsx';
import { LineRows } from './LineRows.tsx';

/** What was done for a project by the hour. */
export function ProjectGroup({ group: { lines, hours, amount } }: { readonly group: ProjectLines<InvoiceLine> }) {
  // The first line names the whole group, so `lines` must not be empty. An empty name leaves the
  // head blank, and only the label falls back to other words.
  const name = formatClientProjectTitle(lines[0]!.client_name, lines[0]!.projectname);
  return (
    <LineGroup
      label={name || 'Without a project'}
      hasTitles
      head={
        <GroupHead hours={totalToDecimal(hours, false)} amount={amount}>
          {name}
        </GroupHead>
      }
    >
      <LineRows lines={lines} />
    </LineGroup>
  );
}
