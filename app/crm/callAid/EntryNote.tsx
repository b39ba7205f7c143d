import { useState } from 'react';
import { placeOf } from '#core/session/unsentKinds.ts';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { useDraft } from '#ui/hooks/useDraft.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { logActivityOnce } from '../lead/activity/logActivityOnce.ts';
import type { OpenLead } from '../lead/useOpenLead.ts';

interface EntryNoteProps {
  readonly open: OpenLead;
  readonly entryId: number;
  /** In one line. */
  readonly title: string;
}

/** What a lead answers to an entry of the call aid. It goes into the lead's history and settles no step of its sequence. */
export function EntryNote({ open, entryId, title }: EntryNoteProps) {
  const { draft = '', type, endSaved, end, sent } = useDraft(placeOf('leadWords', open.lead.id, `entry ${entryId}`));
  const [isSaving, setIsSaving] = useState(false);
  const note = draft.trim();

  async function log() {
    if (!note || isSaving) return;
    setIsSaving(true);
    const activity = { type: 'note', body: `${title} — ${note}`, advance_cadence: false } as const;
    const answer = await logActivityOnce(open, activity, sent);
    setIsSaving(false);
    if (!answer.success) return toastFailure(answer, "Couldn't save that");
    endSaved(draft);
    void open.reload();
  }

  return (
    <form
      className="flex gap-1.5"
      onSubmit={(event) => {
        event.preventDefault();
        void log();
      }}
    >
      <TextInput
        size="sm"
        className="min-w-0 flex-1 font-normal"
        placeholder="What did they say?"
        aria-label="What did they say?"
        value={draft}
        onChange={({ target }) => (target.value ? type(target.value) : end())}
      />
      <button type="submit" className="tlm-btn btn-secondary" disabled={!note || isSaving}>
        Note
      </button>
    </form>
  );
}
