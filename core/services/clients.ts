import { AnswerCache } from '../api/AnswerCache.ts';
import { api } from '../api/ApiClient.ts';
import type { Client } from '../records/client.ts';
import type { ServiceResult } from '../records/result.ts';

type Clients = { clients: Client[] };

const cache = new AnswerCache<Clients>(60_000);

/** The clients that the person may see, kept for a minute. */
export function loadClients(options: { readonly force?: boolean } = {}): Promise<ServiceResult<Clients>> {
  return cache.get(() => api.get<Clients>('load-clients'), options);
}

/** Takes a list that came with another answer. */
export function seedClientsCache(answer: ServiceResult<Clients>): void {
  cache.seed(answer);
}

/** The next `loadClients` asks the server. */
export function invalidateClientsCache(): void {
  cache.drop();
}
