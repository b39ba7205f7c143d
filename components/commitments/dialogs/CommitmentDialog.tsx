/*
 * Shows one commitment in a dialog, as an input for whoever may edit it and as plain reading for
 * others. The outer component keeps the last commitment so that there is something to draw while
 * the dialog fades out. The inner one watches the store of unsent texts, from which it learns
 * whether anything was typed and whether the commitment has changed underneath it.
 */
import { Handshake } from 'lucide-react';
import { useState, useSyncExternalStore } from 'react';
import { useIsOwnCommitment } from '#core/commitments/useIsOwnCommitment.ts';
import { commitmentPlainText } from '#core/lib/commitmentText.ts';
import type { Commitment } from '#core/records/planning.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { FormDialog } from '#ui/dialogs/FormDialog.tsx';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';
import { CommitmentInput } from '../composer/CommitmentInput.tsx';
import { writtenPlace } from '../composer/useWrittenCommitment.ts';
import { CommitmentText } from '../text/CommitmentText.tsx';

interface CommitmentDialogProps {
  /** The dialog is open while there is one. */
  readonly commitment: Commitment | null | undefined;
  readonly onClose: () => void;
  readonly onUpdated?: (commitment: Commitment) => void;
  readonly onDone?: (id: Commitment['id']) => void;
}

const PLACE = 'dialog';

/** One commitment, to be read, or changed by whoever made it. */
export function CommitmentDialog({ commitment, ...props }: CommitmentDialogProps) {
  // Outlives the prop: when `commitment` turns null, this still holds the last one and the content
  // stays up during the fade.
  const [latest, setLatest] = useState(commitment);
  // Setting state while rendering is fine here because the condition ends it: on the next pass
  // both are equal.
  if (commitment && commitment !== latest) setLatest(commitment);
  return (
    <FadeOut isOpen={Boolean(commitment)} ms={200}>
      {latest && <Content commitment={latest} {...props} />}
    </FadeOut>
  );
}

interface ContentProps extends CommitmentDialogProps {
  readonly commitment: Commitment;
}

function Content({ commitment, onClose, onUpdated, onDone }: ContentProps) {
  const { id, status, description, made_by } = commitment;
  const canEdit = useIsOwnCommitment()(commitment);
  const place = writtenPlace(commitment, PLACE);
  const typed = useSyncExternalStore(unsentTexts.subscribe, () => unsentTexts.now().get(place));
  // With nothing unsent, `from` falls back to the description, so the check below finds no
  // difference.
  const { text = '', from = description } = typed ?? {};
  // `from` is the text that the typing started with. Begun at "Send the plan" and typed on to
  // "Send the plan today", a description of "Send the map" matches neither and counts as overrun.
  // Blanks at the ends don't matter.
  const isOverrun = ![from.trim(), text.trim()].includes(description.trim());
  // Closing discards the unsent text. If the dialog is merely unmounted, this doesn't run and the
  // text is there again next time.
  const close = () => {
    unsentTexts.remove(place);
    onClose();
  };
  return (
    <FormDialog
      title={canEdit ? 'Edit commitment' : 'Commitment'}
      icon={<Handshake className="tlm-i text-ink-3" />}
      className="mb-auto mt-[15vh] w-[440px]"
      isChanged={typed !== undefined}
      onClose={close}
      cancelLabel="Close"
      foot={
        canEdit &&
        status !== 'done' &&
        onDone && (
          <button type="button" className="tlm-btn bg-success text-white" onClick={() => onDone(id)}>
            Mark done
          </button>
        )
      }
    >
      {canEdit ? (
        <>
          <p className="text-12 text-ink-2">
            Add an <b>@person</b> to direct this at a teammate — it then shows up in their planner too. Use{' '}
            <b>:project</b> to link a project.
          </p>
          <CommitmentInput
            existingCommitment={commitment}
            place={PLACE}
            isFocused
            placeholder="What did you commit to?"
            onUpdated={onUpdated}
          />
          {isOverrun && (
            <p role="status" className="text-12 wrap-anywhere text-warning-ink">
              Changed elsewhere since you wrote this: “{commitmentPlainText(description)}”
            </p>
          )}
        </>
      ) : (
        <>
          <CommitmentText description={description} />
          <p className="text-12 text-ink-3">Only {made_by?.name ?? 'the person who made this'} can edit it.</p>
        </>
      )}
    </FormDialog>
  );
}
