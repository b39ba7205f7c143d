/*
 * Renders the checkbox that decides whether the server sends the e-mails of a sequence. Switching
 * it on passes through several gates in order: fresh steps are loaded, a blank e-mail stops it,
 * and the person must confirm. Switching it off goes straight to the update. The box shows the
 * value from the `sequence` prop, so it changes only after `reload` has brought the new one.
 */
import { useId, useState } from 'react';
import { blankMailText, isBlankMail } from '#core/lib/leads/blankMails.ts';
import type { Cadence } from '#core/records/lead.ts';
import { updateCadence } from '#core/services/sequences.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import { Checkbox } from '#ui/forms/Checkbox.tsx';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastError, toastSuccess } from '#ui/toasts/toasts.ts';
import { countFollowers } from './confirmMails.ts';
import { loadSteps } from './savedSteps.ts';

interface AutomaticEmailsProps {
  readonly sequence: Cadence;
  readonly reload: () => Promise<void>;
}

/** Lets the server send the e-mails of a sequence. */
export function AutomaticEmails({ sequence: { id, name, sends_automatically: isOn }, reload }: AutomaticEmailsProps) {
  const noteId = useId();
  const [isChanging, setIsChanging] = useState(false);

  async function change() {
    // The steps are fetched anew since those on the page may be older. When switching off,
    // `newest` stays undefined and no blank e-mail is looked for.
    const newest = isOn ? undefined : await loadSteps(id);
    const blank = newest?.success && newest.steps.find(isBlankMail);
    if (blank) return toastError(blankMailText(blank));
    // `countFollowers` is handed over as a promise without awaiting it, so the question needn't
    // wait for the list of leads.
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
            // `aria-busy` doesn't disable the box, so a second click during a change has to be
            // dropped here, or two updates would run side by side.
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
