import type { Lead } from '../records/lead.ts';
import { Edits } from '../store/edits.ts';

/** What the person has changed of leads and the server has not answered for yet. */
export const leadEdits = new Edits<Lead>('lead');
