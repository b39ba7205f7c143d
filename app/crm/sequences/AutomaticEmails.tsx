import { useId, useState } from 'react';
import type { Cadence } from '#core/records/lead.ts';
import { listLeads } from '#core/services/leads.ts';
import { updateCadence } from '#core/services/sequences.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import { Checkbox } from '#ui/forms/Checkbox.tsx';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';

/** Says how many people would get e-mails; the page's own list of leads may be old. */
async function countFollowers(id: Cadence['id']): Promise<string> {
  const answer = await listLeads(new AbortController().signal);
  if (!answer.success) return "How many leads are on this sequence couldn't be loaded.";
  const count = answer.leads.filter(({ cadence_id }) => cadence_id === id).length;
  if (count === 0) return 'No lead is on this sequence yet.';
  return count === 1 ? '1 lead is on this sequence.' : `${count} leads are on this sequence.`;
}

interface AutomaticEmailsProps {
  readonly sequence: Cadence;
  readonly reload: () => Promise<void>;
}

/** Lets the server send the e-mails of a sequence. */
export function AutomaticEmails({ sequence: { id, name, sends_automatically: isOn }, reload }: AutomaticEmailsProps) {
  const noteId = useId();
  const [isChanging, setIsChanging] = useState(false);

  async function change() {
    const isSure =
      isOn ||
      (await confirmed({
        title: 'Send the email steps for you?',
        message: `The emails of “${name}” will go out on their own, without anybody looking at them first.`,
        warning: countFollowers(id),
        confirmLabel: 'Send emails',
        danger: false,
      }));
    if (!isSure) return;
    const answer = await updateCadence(id, { sends_automatically: !isOn });
    if (!answer.success) return toastFailure(answer, "Couldn't change that");
    toastSuccess(
      isOn
        ? 'This sequence is back to reminding you instead of sending.'
        : 'Email steps in this sequence will send on their own.',
    );
    await reload();
  }

  return (
    <div className="pb-4">
      <label className="flex w-fit items-start gap-2">
        <Checkbox
          checked={isOn}
          aria-describedby={noteId}
          aria-busy={isChanging}
          onChange={() => {
            if (isChanging) return;
            setIsChanging(true);
            void change().finally(() => setIsChanging(false));
          }}
        />
        Send the email steps for me
      </label>
      <p id={noteId} className="pl-6 text-12 text-ink-3">
        For long follow-up, after the personal outreach is done. Calls and messages still land on your list. Anyone who
        unsubscribes or replies comes off the sequence automatically.
      </p>
    </div>
  );
}
