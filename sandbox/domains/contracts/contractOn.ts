import type { Records } from '../../records.ts';
import { dayIn } from '../../zones.ts';
import type { ClientRow } from '../company/clientRecords.ts';
import type { ProjectRow } from '../projects/projectRecords.ts';
import type { ContractRow } from './contractRecords.ts';
import { contractsOf, isActive, priceOn } from './contractScope.ts';
import { defaultSteps } from './defaultContract.ts';

interface Work {
  readonly project: ProjectRow | undefined;
  readonly client: ClientRow | undefined;
  /** The contract that its task names. */
  readonly chosen?: ContractRow['id'] | null;
}

/** The contract that holds on a day, "YYYY-MM-DD", for work that names none itself. Days are counted in the company's zone. */
export function contractOn(day: string, work: Work, zone: string, records: Records): ContractRow | undefined {
  const place = { project_id: work.project?.id, client_id: work.client?.id };
  const here = contractsOf(place, records);
  if (here.length === 0) return undefined;
  const find = (id: ContractRow['id'] | null | undefined) =>
    here.filter((row) => row.id === id && isActive(row, place, records));

  const defaults = here.filter((row) => row.is_default).map(defaultSteps);
  const holding = defaults.map((steps) => steps.find(({ since = '' }) => since <= day)?.contract_id);
  const candidates = [work.chosen, ...holding].flatMap(find);
  const found = candidates.find((row) => !hasEnded(row, day)) ?? candidates[0];
  if (found) return found;

  const [first] = defaults
    .filter((_, at) => holding[at] === undefined)
    .flat()
    // Of several that were made on one day, it stays with the first.
    .sort((a, b) => a.since!.localeCompare(b.since!) || a.contract_id - b.contract_id)
    .flatMap((step) => find(step.contract_id));
  return first && (isAgreedLate(first, day, zone) || !hasRate(work)) ? first : undefined;
}

/** Work by the day gives way to the next contract after its last day. What has one price for the whole goes on. */
function hasEnded(row: ContractRow, day: string): boolean {
  return (row.end_date ?? '9999') < day && ['hourly', 'at_cost', 'retainer'].includes(priceOn(day, row).type);
}

/** Who begins first and agrees on an hourly rate later gets it for all of the work, unless its first day was typed. */
function isAgreedLate(row: ContractRow, day: string, zone: string): boolean {
  return priceOn(day, row).type === 'hourly' && row.rates[0]!.start_date === dayIn(zone, row.created_at);
}

const hasRate = ({ project, client }: Work) =>
  (project?.default_client_rate ?? client?.default_client_rate ?? null) !== null;
