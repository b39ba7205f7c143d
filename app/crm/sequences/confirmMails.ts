import { ownChoice } from '#core/api/ownChoice.ts';
import { ownRefusal } from '#core/api/ownRefusal.ts';
import { blankMailText, isBlankMail } from '#core/lib/leads/blankMails.ts';
import type { Cadence, CadenceStep } from '#core/records/lead.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import { listLeads } from '#core/services/leads.ts';
import type { EditedStep } from '#core/services/sequences.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import type { StoredSteps } from './savedSteps.ts';

/** Says how many people would get e-mails; the page's own list of leads may be old. */
export async function countFollowers(id: Cadence['id']): Promise<string> {
  const answer = await listLeads(new AbortController().signal);
  if (!answer.success) return "How many leads are on this sequence couldn't be loaded.";
  const count = answer.leads.filter(({ cadence_id }) => cadence_id === id).length;
  if (count === 0) return 'No lead is on this sequence yet.';
  return count === 1 ? '1 lead is on this sequence.' : `${count} leads are on this sequence.`;
}

/**
 * For steps that are about to be saved to a sequence which sends its e-mails by itself: refuses one without a text, and asks
 * before others than now would go out. Undefined when there is nothing to ask.
 */
export async function confirmMails(
  { sequence: { id, name, sends_automatically }, steps }: StoredSteps,
  after: readonly EditedStep[],
): Promise<ServiceFailure | 'agreed' | undefined> {
  if (!sends_automatically) return undefined;
  const changed = after.filter((step) => step.channel === 'email' && !steps.some((old) => isSentAlike(old, step)));
  const blank = changed.find(isBlankMail);
  if (blank) return ownRefusal(blankMailText(blank));
  if (changed.length === 0) return undefined;
  const isSure = await confirmed({
    title: 'Save and send the emails?',
    message: `“${name}” sends its emails on its own. New and moved ones go out as soon as they are due, without anybody looking at them first.`,
    warning: countFollowers(id),
    confirmLabel: 'Save and send',
    danger: false,
  });
  return isSure ? 'agreed' : ownChoice;
}

/** Whether a step was an e-mail before, to the same leads at the same time, and had a text if it has one now. */
const isSentAlike = (old: CadenceStep, step: EditedStep): boolean =>
  old.id === step.id &&
  old.channel === 'email' &&
  isBlankMail(old) === isBlankMail(step) &&
  old.day_offset === step.day_offset &&
  old.time_of_day === step.time_of_day &&
  old.requires_reply === step.requires_reply &&
  old.is_fallback === step.is_fallback;
