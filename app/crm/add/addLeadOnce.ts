import { createOnce, keptAsText, type Unanswered } from '#core/api/createOnce.ts';
import { newestLead } from '#core/crm/newestLead.ts';
import type { Lead } from '#core/records/lead.ts';
import type { ServiceResult } from '#core/records/result.ts';
import {
  createLead,
  type LeadChanges,
  listLeads,
  type NewLead,
  setLeadCadenceDay,
  startLeadCadence,
  stopLeadCadence,
  updateLead,
} from '#core/services/leads.ts';

interface Sent {
  /** What the server has been given, as far as anybody knows. */
  readonly form: NewLead;
  /** The leads that there were before. */
  readonly known: readonly Lead['id'][];
  /** Once the lead is known to be stored. */
  readonly id?: Lead['id'];
}

/**
 * Adds the lead of a form once, though an answer may be lost, the page end before it, or only the lead's sequence fail: the
 * next try changes that lead, and puts it on its sequence. `onStored` gets it as soon as it is there.
 */
export async function addLeadOnce(
  wanted: NewLead,
  unanswered: Unanswered<string>,
  onStored: (lead: Lead) => void,
): Promise<ServiceResult<{ lead: Lead }>> {
  const newest = await listLeads(new AbortController().signal); // with one it shares no older answer
  if (!newest.success) return newest;
  const kept = keptAsText<Sent>(unanswered);
  const add = createOnce<Sent, { lead: Lead }>(
    ({ form }) => createLead(form),
    async (before) => {
      const lead = newest.leads.find((one) => isThatOf(before, one));
      if (!lead) return undefined;
      onStored(lead);
      return correct(lead, { ...before, id: lead.id }, wanted, kept.set);
    },
    kept,
  );
  const sent: Sent = { form: wanted, known: newest.leads.map(({ id }) => id) };
  const answer: ServiceResult<{ lead: Lead }, { lead: Lead }> = (await add(sent)).answer;
  if (answer.lead) onStored(answer.lead);
  if (!answer.success && answer.lead) kept.set({ ...sent, id: answer.lead.id });
  return answer;
}

function isThatOf({ id, known, form }: Sent, lead: Lead): boolean {
  return id === undefined ? !known.includes(lead.id) && identityOf(lead) === identityOf(form) : lead.id === id;
}

/** Servers tidy addresses and numbers up. */
const identityOf = ({ name, company_name, email, phone }: Pick<Lead, 'name' | 'company_name' | 'email' | 'phone'>) =>
  [name, company_name, email, phone?.replace(/\D/g, '')].map((text) => (text ?? '').trim().toLowerCase()).join('\n');

/** Gives a stored lead what its form says by now. Notes each step before it is sent: the next try goes on from there. */
async function correct(
  lead: Lead,
  before: Sent,
  wanted: NewLead,
  note: (sent: Sent) => void,
): Promise<ServiceResult<{ lead: Lead }>> {
  const { cadence_id, cadence_day, ...fields } = wanted;
  let sent: Sent = { ...before, form: { ...wanted, cadence_day: before.form.cadence_day } };
  note(sent);
  let now = lead;
  const names = Object.keys(fields) as (keyof typeof fields)[];
  // What was never typed may come from the server.
  const changed = names.filter(
    (name) => (wanted[name] || before.form[name]) && (lead[name] ?? '').trim() !== wanted[name].trim(),
  );
  if (changed.length > 0) {
    const changes: LeadChanges = Object.fromEntries(changed.map((name) => [name, wanted[name]]));
    const answer = await updateLead(lead.id, changes);
    if (!answer.success) return answer;
    now = answer.lead;
  }
  if (cadence_id !== String(now.cadence_id ?? '')) {
    sent = { ...sent, form: { ...wanted, cadence_day: 1 } };
    note(sent);
    const answer = await (cadence_id ? startLeadCadence(lead.id, Number(cadence_id)) : stopLeadCadence(lead.id));
    if (!answer.success) return answer;
    now = answer.lead;
  }
  if (cadence_id && cadence_day !== sent.form.cadence_day) {
    const answer = await setLeadCadenceDay(lead.id, cadence_day);
    if (!answer.success) return answer;
    const newest = await newestLead(lead.id);
    if (newest.success) now = newest.lead;
  }
  return { success: true, lead: now };
}
