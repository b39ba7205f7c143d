/*
 * Asks for a day in a dialog that begins with the current one, and saves it from within the
 * dialog, so that a refusal is answered there. The toast and the reload follow only once a text
 * comes back.
 */
import { setLeadCadenceDay } from '#core/services/leads.ts';
import { askForText } from '#ui/dialogs/askForText.tsx';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import type { OpenLead } from '../useOpenLead.ts';

/** Moves a lead to another day of its sequence. */
export async function askForDay({ lead, reload }: OpenLead, day: number): Promise<void> {
  const typed = await askForText({
    title: 'Change the day',
    label: 'Which day of the sequence are they on?',
    value: String(day),
    async save(text) {
      const chosen = dayIn(text);
      if (!chosen) return { errors: { text: 'Enter a number from 1.' } };
      const answer = await setLeadCadenceDay(lead.id, chosen);
      return answer.success ? undefined : { ...answer, message: answer.message ?? "Couldn't change the day." };
    },
  });
  if (typed === undefined) return;
  toastSuccess(`Now on day ${dayIn(typed)}.`);
  await reload();
}

/**
 * Gives 0 for what isn't a number or lies below 1, which `save` refuses: '12' gives 12, '2.7'
 * gives 2, 'x' and '-3' give 0.
 */
const dayIn = (text: string) => Math.max(0, Number.parseInt(text, 10) || 0);
