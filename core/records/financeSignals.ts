import { amount, answer, list, maybe, needed, neededNumber, type Reader, record } from './record.ts';

/** The rows stand in the order to be shown; there may be more than are listed. Without rows and count it is no answer. */
export interface Flagged<Row> {
  readonly count: number;
  readonly rows: readonly Row[];
}

interface Named {
  readonly id: string;
  readonly name: string;
}

export interface RiskyContract {
  readonly contract: { readonly id: number; readonly name: string | null; readonly type: string | null };
  readonly risks: readonly { readonly type: string; readonly signal: string }[];
}

export type HealthTone = 'at_risk' | 'watch' | 'healthy';

export interface ClientHealth {
  readonly client: Named;
  readonly tone: HealthTone | null;
  /** Of 100. */
  readonly score: number;
  readonly signals: readonly string[];
}

export interface SlippingClient {
  readonly client: Named;
  readonly dormant: boolean;
  readonly signal: string;
}

export interface UnbilledProject {
  readonly project_id: string | null;
  readonly client_name: string | null;
  readonly project_name: string | null;
  readonly signal: string;
}

interface AskedTask {
  readonly title: string;
  readonly project: string | null;
}

export interface WaitingOnClient {
  readonly blocker_id: number;
  readonly client: Pick<Named, 'name'> | null;
  readonly task: AskedTask;
  readonly waiting_for: string;
  readonly days_waiting: number;
  readonly replied: boolean;
}

export interface UnansweredMessage {
  readonly message_id: string;
  readonly client: Pick<Named, 'name'> | null;
  readonly task: AskedTask;
  readonly author: string | null;
  readonly snippet: string;
  /** "question"; anything else is a request. */
  readonly reason: string;
  readonly hours_waiting: number;
  readonly days_waiting: number;
}

export interface Debtor {
  readonly client: Named;
  readonly total_owed: number | null;
  readonly oldest_days: number;
  readonly signal: string;
}

export interface Pipeline {
  readonly clients_count: number;
  readonly clients: readonly (Named & { readonly stalled: boolean; readonly signal: string })[];
  readonly contracts_count: number;
  readonly contracts: readonly StageContract[];
}

interface StageContract {
  readonly id: number;
  readonly client_name: string | null;
  readonly name: string | null;
  readonly type: string | null;
  readonly stalled: boolean;
  readonly signal: string;
}

const named = record<Named>({ id: '', name: '' });
const namedClient = maybe(record<Pick<Named, 'name'>>({ name: '' }));
const askedTask = record<AskedTask>({ title: '' });

// @__NO_SIDE_EFFECTS__
const flagged = <Row>(row: Reader<Row>) =>
  answer<Flagged<Row>>({ count: neededNumber, rows: maybe(list(row)) }, ({ rows }) =>
    rows ? { count: rows.length } : {},
  );

export const atRisk = flagged(
  record<RiskyContract>({
    contract: record<RiskyContract['contract']>({ id: neededNumber }),
    risks: list(record<RiskyContract['risks'][number]>({ type: '', signal: '' })),
  }),
);

export const clientHealth = flagged(record<ClientHealth>({ client: named, score: 0, signals: [] }));

export const slippingClients = flagged(record<SlippingClient>({ client: named, dormant: false, signal: '' }));

export const unbilledProjects = flagged(record<UnbilledProject>({ signal: '' }));

export const waitingOnClient = flagged(
  record<WaitingOnClient>({
    blocker_id: neededNumber,
    client: namedClient,
    task: askedTask,
    waiting_for: '',
    days_waiting: 0,
    replied: false,
  }),
);

export const unansweredMessages = flagged(
  record<UnansweredMessage>({
    message_id: needed,
    client: namedClient,
    task: askedTask,
    snippet: '',
    reason: '',
    hours_waiting: 0,
    days_waiting: 0,
  }),
);

export const pastDue = flagged(record<Debtor>({ client: named, total_owed: amount, oldest_days: 0, signal: '' }));

export const pipeline = answer<Pipeline>(
  {
    clients_count: neededNumber,
    clients: maybe(list(record<Pipeline['clients'][number]>({ ...named.fields, stalled: false, signal: '' }))),
    contracts_count: neededNumber,
    contracts: maybe(list(record<StageContract>({ id: neededNumber, stalled: false, signal: '' }))),
  },
  ({ clients, contracts }) =>
    clients || contracts ? { clients_count: clients?.length ?? 0, contracts_count: contracts?.length ?? 0 } : {},
);
