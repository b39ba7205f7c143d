/*
 * Sets up ActivityForm for noting a reply: a select for the way it came, the text, and buttons to
 * save or cancel. The words and the chosen way come from the parent and not from state in here, so
 * they don't depend on this form staying mounted. On saving, the trimmed text and the chosen type
 * become an activity with the direction "in".
 */
import { useFormDialog } from '#ui/dialogs/useFormDialog.ts';
import { SelectInput } from '#ui/forms/SelectInput.tsx';
import { ActivityForm } from '../activity/ActivityForm.tsx';
import type { ActivityChoices, ActivityWords } from '../activity/useActivityWords.ts';
import type { OpenLead } from '../useOpenLead.ts';

interface ReplyFormProps {
  readonly open: OpenLead;
  readonly words: ActivityWords;
  /**
   * Whether the form was just asked for, and not opened by words kept from before.
   */
  readonly takesFocus: boolean;
  readonly onCancel: () => void;
  readonly onLogged: () => void;
}

/**
 * The options of the select, in this order. The cast in its onChange holds because each value
 * there comes from this list.
 */
const WAYS: readonly { readonly type: ActivityChoices['type']; readonly label: string }[] = [
  { type: 'call', label: 'Called' },
  { type: 'sms', label: 'Texted' },
  { type: 'whatsapp', label: 'WhatsApp' },
  { type: 'email', label: 'Emailed' },
  { type: 'meeting', label: 'Met' },
];

/** Notes what a lead said when they got back. */
export function ReplyForm({ open, words, takesFocus, onCancel, onLogged }: ReplyFormProps) {
  // ActivityForm passes the text field and the save button to its child function, which only
  // decides where they stand.
  return (
    <ActivityForm
      open={open}
      words={words}
      label="They got back to me"
      question="What did they say?"
      emptyText="Say what they said"
      saveLabel="Save"
      takesFocus={takesFocus}
      className="mt-2 flex flex-wrap items-start gap-2 rounded-card bg-canvas p-3"
      toActivity={(text, { type }) => ({ type, direction: 'in', body: text.trim() })}
      onLogged={onLogged}
    >
      {(text, save) => (
        <>
          <SelectInput
            size="sm"
            aria-label="How they got back"
            className="w-auto!"
            value={words.choices.type}
            onChange={({ target }) => words.choose({ type: target.value as ActivityChoices['type'] })}
          >
            {WAYS.map(({ type, label }) => (
              <option key={type} value={type}>
                {label}
              </option>
            ))}
          </SelectInput>
          <div className="min-w-48 flex-1">{text}</div>
          {save}
          <Cancel onClick={onCancel} />
        </>
      )}
    </ActivityForm>
  );
}

/**
 * A component of its own, so that useFormDialog is called within ActivityForm; in ReplyForm it
 * would run outside of the form.
 */
function Cancel({ onClick }: { readonly onClick: () => void }) {
  // While something is running the button is disabled, so the form can't be cancelled in the
  // middle of a save.
  const { running } = useFormDialog();
  return (
    <button type="button" className="tlm-btn btn-ghost" disabled={running !== undefined} onClick={onClick}>
      Cancel
    </button>
  );
}
