import type { Lead } from '../records/lead.ts';
import { getLead } from '../services/leads.ts';

/** A lead with its history as the server has it by now: not an older answer that is still under way. */
export const newestLead = (id: Lead['id']) => getLead(id, new AbortController().signal);
