/*
 * Lists the follow-up sequences and shows the editor of the one that is open. `useSequences`
 * supplies the list, `opened` remembers the choice, and `shown` joins the two by taking the newest
 * version of the opened sequence. Rows, editor and form report back through `reload`, which
 * refreshes the list and tells the parent. Opening or closing by hand, and opening a new sequence,
 * pass through `guard`, while the editor is keyed by id and so starts afresh for another sequence.
 */
import { type FunctionComponent, useEffect, useRef, useState } from 'react';
import type { Unanswered } from '#core/api/createOnce.ts';
import { isStillThere } from '#core/api/isStillThere.ts';
import type { Cadence } from '#core/records/lead.ts';
import { deleteCadence } from '#core/services/sequences.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import { FrameQuestions, useGuardedSteps } from '#ui/hooks/useGuardedSteps.ts';
import { useRefetchOnReturn } from '#ui/hooks/useRefetchOnReturn.ts';
import { useFocusInPlace } from '#ui/lists/useFocusInPlace.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { SettingsCard } from '#ui/SettingsCard.tsx';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { NewNameForm } from '../NewNameForm.tsx';
import { useSequences } from '../state/useSequences.ts';
import { createSequenceOnce } from './createSequenceOnce.ts';
import { SequenceEditor } from './SequenceEditor.tsx';
import { SequenceRow } from './SequenceRow.tsx';
import { findKeptSteps, forgetSteps } from './useKeptSteps.ts';

interface SequencesSectionProps {
  /** Told when something was saved: other leads may be due, or on no sequence any more. */
  readonly onChange?: () => void;
}

/** How new leads are followed up, step by step. */
export const SequencesSection: FunctionComponent<SequencesSectionProps> = ({ onChange }) => {
  const { sequences, isLoading, failure, reload: load } = useSequences();
  useRefetchOnReturn(() => void load());
  // For use after something was saved. Mere refetching, on return to the page or on a retry, uses
  // `load` and leaves the parent alone.
  const reload = () => {
    onChange?.();
    return load();
  };
  // Holds the whole sequence and not just its id, because `shown` falls back to this copy when the
  // list doesn't contain it.
  const [opened, setOpened] = useState<Cadence>();
  const list = useRef<HTMLUListElement>(null);
  const focus = useFocusInPlace(list, sequences);
  const { questions, guard } = useGuardedSteps();
  // Somebody else may have deleted it while its steps are being written.
  const shown = sequences.find(({ id }) => id === opened?.id) ?? opened;

  // Opens the sequence that `findKeptSteps` names, if it names one. The lookup is asynchronous, so
  // `now ??` lets a sequence that was opened in the meantime win.
  useEffect(() => {
    void findKeptSteps(sequences.map(({ id }) => id)).then((left) =>
      setOpened((now) => now ?? sequences.find(({ id }) => id === left)),
    );
  }, [sequences]);

  // Tells the form whether a sequence was created. An empty name gives false without a message, a
  // failed request gives false with a toast. The result is true even if the guard doesn't let the
  // new sequence open, since it exists by then.
  async function create(name: string, unanswered: Unanswered<string>): Promise<boolean> {
    if (!name) return false;
    const answer = await createSequenceOnce(name, unanswered);
    if (!answer.success) {
      toastFailure(answer, "Couldn't create that");
      return false;
    }
    await reload();
    guard(() => setOpened(answer.cadence));
    return true;
  }

  async function remove({ id, name }: Cadence) {
    const isSure = await confirmed({
      title: `Delete “${name}”?`,
      message: 'Any lead on it stops following it.',
      confirmLabel: 'Delete',
    });
    if (!isSure) return;
    const answer = await deleteCadence(id);
    // Asks whether the sequence still exists, not whether the call succeeded. If it is gone
    // despite a failed answer, the cleanup below still runs, with `detached` as 0 and so without a
    // toast.
    if (isStillThere(answer)) return toastFailure(answer, "Couldn't delete that");
    const detached = answer.success ? answer.detached : 0;
    if (detached > 0) toastSuccess(`Deleted. ${detached} ${detached === 1 ? 'lead' : 'leads'} taken off it.`);
    // Without this, `shown` would fall back to the remembered copy and keep the editor of a
    // deleted sequence on the page. Another sequence that is open stays open.
    setOpened((now) => (now?.id === id ? undefined : now));
    forgetSteps(id);
    await reload();
  }

  return (
    <div className="@container">
      <SettingsCard
        title="Follow-up sequences"
        isWide
        list={
          <>
            {failure !== undefined && (
              <FailureNotice className="mt-3" onRetry={load}>
                {failure}
              </FailureNotice>
            )}
            {isLoading && <p className="mt-3 text-ink-3">Loading…</p>}
            <ul ref={list} tabIndex={-1} className="my-3 outline-none" {...focus}>
              {sequences.map((sequence) => {
                // Compared by id, because a reload can bring a new object for the same sequence.
                // Toggling the open row closes it, toggling another one replaces it.
                const isOpen = sequence.id === shown?.id;
                return (
                  <SequenceRow
                    key={sequence.id}
                    sequence={sequence}
                    isOpen={isOpen}
                    reload={reload}
                    onToggle={() => guard(() => setOpened(isOpen ? undefined : sequence))}
                    onDelete={() => void remove(sequence)}
                  />
                );
              })}
            </ul>
            <NewNameForm
              of="sequence"
              label="New sequence name"
              placeholder="New sequence name"
              buttonLabel="Add"
              create={create}
            />
          </>
        }
      >
        <FrameQuestions value={questions}>
          {shown ? (
            <SequenceEditor key={shown.id} sequence={shown} reload={reload} />
          ) : (
            sequences.length > 0 && <p className="text-ink-3">Expand a sequence to see its steps.</p>
          )}
        </FrameQuestions>
      </SettingsCard>
    </div>
  );
};
