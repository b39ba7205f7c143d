import type { Client } from '#core/records/client.ts';

export interface ClientRow extends Omit<Client, 'users'> {
  /** Whose client it is. */
  readonly company_id: number;
}

/** A person linked to a client: its guest, or a member with a rate of their own for it. */
export interface ClientUserRow {
  readonly id: number;
  readonly client_id: string;
  readonly company_user_id: number;
  readonly default_user_rate: number | null;
}

export interface ClientRecords {
  clients: ClientRow[];
  clientUsers: ClientUserRow[];
}
