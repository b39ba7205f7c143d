import { instantAt, readInstantIn, startOfDay } from '#core/lib/zones.ts';
import type { InvoiceLine } from '#core/records/invoice.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import { getTimer } from '#core/services/timers.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import type { SteadyInvoice } from '../../document/invoiceContext.ts';
import type { Replaced } from '../findOverrun.ts';
import { changeLine } from './changeLine.ts';

/**
 * Gives a line another day. The worker's timer moves along and keeps its time of day; once it was reviewed or paid, the
 * person is asked. Resolves to a failure, else to nothing, also when they think better of it.
 */
export async function moveLine(
  invoice: SteadyInvoice,
  line: InvoiceLine,
  day: string,
  replaced: Replaced<InvoiceLine>,
): Promise<ServiceFailure | undefined> {
  const { zone } = invoice;
  if (line.duration === 0) return changeLine(invoice, line, { report_at: startOfDay(zone, day) }, { replaced }); // an item
  const timer = await getTimer(line.id);
  if (!timer.success) return timer;
  const settled = [timer.reviewed_at && 'reviewed', timer.is_paid && 'paid'].filter(Boolean).join(' and ');
  const isMeant =
    !settled ||
    (await confirmed({
      title: `Move ${settled} time?`,
      message: `The day also changes in the worker's own time, which was ${settled} already.`,
      confirmLabel: 'Move',
      danger: false,
    }));
  if (!isMeant) return undefined;
  const time = readInstantIn(zone, line.report_at)?.format('HH:mm:ss') ?? '00:00:00';
  return changeLine(invoice, line, { report_at: instantAt(zone, day, time) }, { replaced });
}
