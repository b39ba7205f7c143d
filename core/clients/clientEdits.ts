import type { Client } from '../records/client.ts';
import { Edits } from '../store/edits.ts';

/** What the person has changed of clients and the server has not answered for yet. */
export const clientEdits = new Edits<Client>('client');
