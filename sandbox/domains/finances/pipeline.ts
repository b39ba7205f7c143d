/*
 * Filters the visible clients and the company's contracts to open stages, dates each by its latest
 * activity and sorts the freshest first. Both lists go through the same two helpers: stage turns a
 * date into days, a stalled flag and a sentence, and inOrder sorts by the days and then removes
 * them from the rows.
 */
import { counted } from '#core/lib/counted.ts';
import { capitalize } from '#core/lib/names.ts';
import type { Pipeline } from '#core/records/financeSignals.ts';
import type { Call } from '../../call.ts';
import { visibleClients } from '../company/clients.ts';
import { companyContracts } from '../contracts/contracts.ts';
import { daysSince } from './daysSince.ts';
import { lastActivity } from './lastActivity.ts';

const CLIENT_STAGES: readonly string[] = ['lead', 'new', 'nurturing', 'churn-risk', 'dormant'];
const CONTRACT_STAGES: readonly string[] = ['proposed', 'sent', 'signed'];
/** Days without anything, from which on it no longer moves. */
const STALLED = 14;

/** Clients and contracts that aren't settled yet, those that move first. */
export function pipeline(call: Call): Pipeline {
  const { records } = call;
  const last = lastActivity(records);
  const stage = (status: string, since: string | undefined) => {
    // No activity at all counts as stalled and as infinitely long ago, so such rows come last.
    // With activity, 13 days are still moving and 14 are stalled.
    const days = since === undefined ? undefined : daysSince(since, call);
    const name = capitalize(status.replace('-', ' '));
    return {
      days: days ?? Infinity,
      stalled: days === undefined || days >= STALLED,
      signal: `${name}, ${days === undefined ? 'nothing has happened yet' : `last activity ${agoText(days)}`}`,
    };
  };
  const inOrder = <Row extends { readonly days: number }>(rows: readonly Row[]) =>
    rows.toSorted((a, b) => a.days - b.days).map(({ days: _days, ...row }) => row);

  const clients = inOrder(
    visibleClients(call)
      .filter(({ status }) => CLIENT_STAGES.includes(status))
      .map(({ id, name, status }) => ({ id, name, ...stage(status, last.get(id)) })),
  );
  const projects = new Map(records.projects.map((row) => [row.id, row.client_id]));
  const contracts = inOrder(
    companyContracts(call)
      .filter(({ status }) => CONTRACT_STAGES.includes(status ?? ''))
      .map(({ id, name, type, status, client_id, project_id, created_at }) => {
        const client = client_id ?? projects.get(project_id ?? '');
        const client_name = records.clients.find((row) => row.id === client)?.name ?? null;
        // A contract is as fresh as the later of its creation and its client's last activity: both
        // are strings of time, and after sorting the later one is at index 1.
        const since = [created_at, last.get(client ?? '') ?? ''].sort()[1]!;
        return { id, client_name, name, type, ...stage(status!, since) };
      }),
  );
  return { clients_count: clients.length, clients, contracts_count: contracts.length, contracts };
}

const agoText = (days: number) => (days <= 0 ? 'today' : `${counted(days, 'day')} ago`);
