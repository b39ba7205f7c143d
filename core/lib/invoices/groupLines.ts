import type { InvoiceLine } from '../../records/invoice.ts';
import { groupBy } from '../groupBy.ts';
import { lineAmount, lineHours, type PricedLine } from './lineAmount.ts';

export type BilledLine = PricedLine &
  Pick<InvoiceLine, 'project_id' | 'is_billable' | 'contract_id' | 'contract_amount'>;

interface Group<Line> {
  readonly lines: readonly Line[];
  readonly hours: number;
  /** Dollars, not rounded. */
  readonly amount: number;
}

export interface ProjectLines<Line> extends Group<Line> {
  readonly projectId: InvoiceLine['project_id'];
}

/** What was done for a contract's own price, whatever time it took. */
export interface ContractLines<Line> extends Group<Line> {
  readonly contractId: number;
}

export interface GroupedLines<Line> {
  readonly projects: readonly ProjectLines<Line>[];
  readonly contracts: readonly ContractLines<Line>[];
}

/** The lines of an invoice as it lists and counts them: contracts with a price of their own apart from all other work. */
export function groupLines<Line extends BilledLine>(lines: readonly Line[]): GroupedLines<Line> {
  const prices = new Map<number | null, number>();
  for (const { contract_id, contract_amount } of lines) {
    if (contract_id !== null && contract_amount && contract_amount > 0 && !prices.has(contract_id)) {
      prices.set(contract_id, contract_amount);
    }
  }
  const byContract = groupBy(
    lines.filter((line) => prices.has(line.contract_id)),
    (line) => line.contract_id!,
  );
  const byProject = groupBy(
    lines.filter((line) => !prices.has(line.contract_id)),
    (line) => line.project_id,
  );
  return {
    projects: inOrder(byProject).map(([projectId, its]) => {
      const billed = its.filter((line) => line.is_billable);
      return { projectId, lines: its, hours: sum(billed, lineHours), amount: sum(billed, lineAmount) };
    }),
    contracts: inOrder(byContract).map(([contractId, its]) => ({
      contractId,
      lines: its,
      hours: sum(its, lineHours),
      amount: prices.get(contractId)!,
    })),
  };
}

/** Those with a number for an id come first, by that; the others as they are met. */
function inOrder<Id, Line>(groups: ReadonlyMap<Id, readonly Line[]>): [Id, readonly Line[]][] {
  const rank = (id: Id) => (/^\d+$/.test(String(id)) ? Number(id) : Infinity);
  return [...groups].sort(([a], [b]) => (rank(a) === rank(b) ? 0 : rank(a) - rank(b)));
}

const sum = <Line>(lines: readonly Line[], of: (line: Line) => number): number =>
  lines.reduce((total, line) => total + of(line), 0);
