import { type ContractLines, groupLines, type ProjectLines } from '#core/lib/invoices/groupLines.ts';
import type { InvoiceLine } from '#core/records/invoice.ts';
import { isTaskLine } from './isTaskLine.ts';

interface LineBlocks {
  /** What is billed by the hour: lines of tasks first, then those of timers. */
  readonly tasks: readonly ProjectLines<InvoiceLine>[];
  /** Lines of tasks that are not billed. */
  readonly unbilled: readonly InvoiceLine[];
  readonly timers: readonly ProjectLines<InvoiceLine>[];
  readonly contracts: readonly ContractLines<InvoiceLine>[];
}

/** The lines of an invoice in the order in which its document lists them. */
export function lineBlocks(lines: readonly InvoiceLine[]): LineBlocks {
  const { projects, contracts } = groupLines(lines);
  const hourly = new Set(projects.flatMap((group) => group.lines));
  const ofTasks = lines.filter((line) => hourly.has(line) && isTaskLine(line));
  if (ofTasks.length === 0) return { tasks: [], unbilled: [], timers: projects, contracts };
  return {
    tasks: groupLines(ofTasks.filter((line) => line.is_billable)).projects,
    unbilled: ofTasks.filter((line) => !line.is_billable),
    timers: groupLines([...hourly].filter((line) => !isTaskLine(line))).projects,
    contracts,
  };
}
