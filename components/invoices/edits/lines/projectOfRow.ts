import { sameId } from '#core/lib/sameId.ts';
import type { InvoiceLine } from '#core/records/invoice.ts';
import type { Project } from '#core/records/project.ts';
import { lineBlocks } from '../../document/lineBlocks.ts';
import type { InvoiceContent } from '../../document/loadInvoice.ts';

/** Where a new row of an invoice belongs: to the project of its last line, else to the client's first. */
export function projectOfRow(
  { invoice, lines }: Pick<InvoiceContent, 'invoice' | 'lines'>,
  projects: readonly Pick<Project, 'id' | 'client_id'>[],
): Project['id'] | undefined {
  const { tasks, unbilled, timers, contracts } = lineBlocks(lines);
  const linesOf = (groups: readonly { readonly lines: readonly InvoiceLine[] }[]) =>
    groups.flatMap((group) => group.lines);
  const listed = [...linesOf(tasks), ...unbilled, ...linesOf(timers), ...linesOf(contracts)];
  // A deleted project takes nothing new.
  const present = new Set<string | null>(projects.map(({ id }) => id));
  const last = listed.findLast(({ project_id }) => present.has(project_id))?.project_id;
  return last ?? projects.find(({ client_id }) => sameId(client_id, invoice.to_client_id))?.id;
}
