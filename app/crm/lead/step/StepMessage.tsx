/*
 * Shows the message in a box, where typing changes it for this lead alone, and offers to go back
 * to the script or to make the text the new one. The text itself lives in `message`, which the
 * card above passes in; only the busy state is kept here.
 */
import { useState } from 'react';
import { unfillTemplate } from '#core/crm/unfillTemplate.ts';
import type { DueStep } from '#core/records/lead.ts';
import { TextConflict } from '#ui/conflict/TextConflict.tsx';
import { BusyButton } from '#ui/forms/BusyButton.tsx';
import { TextArea } from '#ui/forms/TextArea.tsx';
import { passFocusOn } from '#ui/overlay/passFocusOn.ts';
import type { OpenLead } from '../useOpenLead.ts';
import { CopyText } from './CopyText.tsx';
import { isMeantForAll, saveScript } from './saveScript.ts';
import type { useStepMessage } from './useStepMessage.ts';

interface StepMessageProps {
  readonly open: OpenLead;
  readonly step: DueStep;
  readonly message: ReturnType<typeof useStepMessage>;
}

/** What goes to the lead. It can be changed for this one, or for all. */
export function StepMessage({ open, step, message }: StepMessageProps) {
  const { lead, sender, creative, reload } = open;
  const { place, script: shown, text, isEdited, conflict } = message;
  const [isSaving, setIsSaving] = useState(false);
  // One row more than the text has lines, but from 3 to 8: one line gives 3, five give 6, ten give
  // 8.
  const rows = Math.min(8, Math.max(3, text.split('\n').length + 1));

  const makeScript = async () => {
    // Turns this lead's values back into placeholders, so the script doesn't greet everybody by
    // one name. A "no" to the question ends it here, before anything is saved or the button is
    // busy.
    const script = unfillTemplate(text, lead, sender, creative);
    if (!(await isMeantForAll(shown, script))) return;
    setIsSaving(true);
    const onUndone = () => void reload();
    // `shown` goes along as the script this page knows, so that one changed elsewhere meanwhile
    // leads to a conflict and is not overwritten.
    await saveScript({ stepId: step.step_id, place, shown, script, onConflict: message.takeScript, onUndone });
    setIsSaving(false);
  };

  return (
    <div>
      <TextArea
        className="field-sizing-content max-h-50 min-h-16 w-full px-3.5! py-2.5! text-13! font-normal!"
        aria-label="Message"
        rows={rows}
        value={text}
        onChange={({ target }) => message.type(target.value)}
      />
      <TextConflict conflict={conflict} className="my-2" />
      <div tabIndex={-1} className="-ml-2 flex flex-wrap gap-0.5 pt-1 pb-2.5">
        <CopyText label="Message" text={text} />
        {isEdited && (
          <>
            <button
              ref={passFocusOn}
              type="button"
              className="tlm-btn btn-ghost btn-sm font-normal text-ink-2"
              onClick={message.backToScript}
            >
              Back to the script
            </button>
            <BusyButton className="btn-ghost btn-sm font-normal text-ink-2" isBusy={isSaving} onClick={makeScript}>
              {isSaving ? 'Saving…' : 'Use this as the script'}
            </BusyButton>
          </>
        )}
      </div>
    </div>
  );
}
