import { AnswerCache } from '../api/AnswerCache.ts';
import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { apiPath } from '../lib/apiPath.ts';
import type { Amount } from '../records/amount.ts';
import {
  type Client,
  client,
  clientSnapshot,
  type ClientStatus,
  type ClientUser,
  type PipelineStage,
} from '../records/client.ts';
import type { Project } from '../records/project.ts';
import { answer, list, needed, record } from '../records/record.ts';
import type { ServiceResult } from '../records/result.ts';

type WrittenField =
  | 'name'
  | 'email'
  | 'accounting_email'
  | 'invoice_notes'
  | 'url'
  | 'representative_name'
  | 'address1'
  | 'address2'
  | 'city'
  | 'state'
  | 'zip'
  | 'country'
  | 'phone'
  | 'tax_id'
  | 'source'
  | 'color';

/** What people write about a client; an empty text for none. */
export interface ClientForm extends Readonly<Partial<Record<WrittenField, string>>> {
  readonly status?: ClientStatus;
  readonly default_client_rate?: Amount;
  readonly email_on_invoice_paid?: boolean;
}

export interface NewClient extends ClientForm {
  /** Made by the web client. */
  readonly id: string;
  readonly name: string;
}

/** Fields that are left out stay as they are. */
export interface ClientChanges extends ClientForm {
  /** Comma-separated, as typed. */
  readonly watch_emails?: string;
  readonly watch_domains?: string;
  /** Ids of the people who stay linked to the client. */
  readonly users?: readonly ClientUser['id'][];
  /** Empty: the client itself gets the invoices. */
  readonly billable_client_id?: string;
  readonly parent_client_id?: string;
}

interface Clients {
  readonly clients: readonly Client[];
}
export const clientList = answer<Clients>({ clients: list(client) });

/** Either is set when other records of the client stand in the way. */
type Blocked = { blocked: unknown; related: unknown };

const cache = new AnswerCache<Clients>(60_000);

/** The clients that the person may see, kept for a minute. */
export function loadClients(options: { readonly force?: boolean } = {}): Promise<ServiceResult<Clients>> {
  return cache.get(() => api.expecting(clientList).get('load-clients'), options);
}

/** Takes a list that came with another answer. */
export function seedClientsCache(answer: ServiceResult<Clients>): void {
  cache.seed(answer);
}

/** The next `loadClients` asks the server. For changes, refused or not: nobody knows what the server did. */
export function invalidateClientsCache(): void {
  cache.drop();
}

/** The company's clients for those who look after them, always fresh. */
export function loadAllClients(signal?: AbortSignal) {
  return api.expecting(clientList).get('load-all-clients', {}, signal);
}

export function createClient(created: NewClient) {
  return api
    .expecting({ clients: client })
    .post('clients', { clients: created }, jsonBody)
    .finally(invalidateClientsCache);
}

export function updateClient(id: Client['id'], changes: ClientChanges) {
  return api
    .expecting({ clients: client })
    .put(apiPath`clients/${id}`, changes)
    .finally(invalidateClientsCache);
}

export function setClientPipelineStage(id: Client['id'], stage: PipelineStage) {
  return api.put(apiPath`clients/${id}/pipeline-stage`, { pipeline_stage: stage }).finally(invalidateClientsCache);
}

export function deleteClient(id: Client['id']): Promise<ServiceResult<object, Blocked>> {
  return api.delete(apiPath`clients/${id}`).finally(invalidateClientsCache);
}

export type ClientProject = Pick<Project, 'id' | 'name' | 'acronym' | 'status' | 'client_id'>;
const clientProject = record<ClientProject>({ id: needed, name: '', status: 'open' });

export function getClientProjects(
  clientId: Client['id'],
  query: { readonly status?: Project['status'] } = {},
  signal?: AbortSignal,
) {
  return api.expecting({ projects: list(clientProject) }).get(apiPath`clients/${clientId}/projects`, query, signal);
}

export function getClientSnapshot(clientId: Client['id'], signal?: AbortSignal) {
  return api.expecting({ snapshot: clientSnapshot }).get(apiPath`clients/${clientId}/snapshot`, {}, signal);
}

export function inviteClientGuest(
  clientId: Client['id'],
  invitation: {
    /** From `makeUuid`: whoever knows it can accept the invitation. */
    readonly token: string;
    readonly email: string;
    readonly access_all: boolean;
    /** Empty with `access_all`. */
    readonly projects: readonly Project['id'][];
  },
) {
  return api.post(apiPath`clients/${clientId}/invite-guest`, invitation);
}

/** Sets what somebody costs for one client; null: what they cost in general. */
export function updateClientUser(user: ClientUser['pivot']) {
  return api.put(apiPath`client_users/${user.id}`, user, jsonBody);
}
