import { groupBy } from '../lib/groupBy.ts';
import type { Contract } from '../records/contract.ts';
import { isContractOverdue } from './overdue.ts';

/** What a contract needs from its owner in a month. */
export type ContractBucket = 'new' | 'established' | 'nurturing' | 'attention';

interface BucketRow {
  readonly key: ContractBucket;
  readonly label: string;
  readonly hint: string;
}

/** In the order in which they are shown. */
export const CONTRACT_BUCKETS: readonly BucketRow[] = [
  {
    key: 'new',
    label: 'New this month',
    hint: 'Contracts created in the current month — wins worth celebrating.',
  },
  {
    key: 'established',
    label: 'Established',
    hint: "Contracts you've already invoiced against — ongoing money.",
  },
  {
    key: 'nurturing',
    label: 'Nurturing',
    hint: 'Active contracts with no invoice yet — needs follow-through.',
  },
  {
    key: 'attention',
    label: 'Needs attention',
    hint: 'End date past with no closed_at — chase or close.',
  },
];

type Sorted = Pick<Contract, 'created_at' | 'end_date' | 'status' | 'invoiced_amount' | 'client_name'>;

/** `month` is "YYYY-MM", and so begins the server's time at which a contract was made: nobody's zone moves it. */
export function contractBucket(contract: Sorted, month: string): ContractBucket {
  if (isContractOverdue(contract)) return 'attention';
  if (contract.created_at.slice(0, 7) === month) return 'new';
  return Number(contract.invoiced_amount) > 0 ? 'established' : 'nurturing';
}

const { compare } = new Intl.Collator();
const byClient = (one: Sorted, other: Sorted) => compare(one.client_name ?? '', other.client_name ?? '');
const ORDERS: Readonly<Record<ContractBucket, (one: Sorted, other: Sorted) => number>> = {
  new: (one, other) => compare(other.created_at, one.created_at),
  established: byClient,
  nurturing: byClient,
  attention: (one, other) => compare(one.end_date ?? '', other.end_date ?? ''),
};

/** The buckets that hold something, each in its own order. */
export function fillBuckets<Listed extends Sorted>(contracts: readonly Listed[], month: string) {
  const found = groupBy(contracts, (contract) => contractBucket(contract, month));
  return CONTRACT_BUCKETS.flatMap((bucket) => {
    const inIt = found.get(bucket.key)?.toSorted(ORDERS[bucket.key]);
    return inIt ? { ...bucket, contracts: inIt } : [];
  });
}
