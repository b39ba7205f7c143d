/*
 * Shows the sequence that a lead is on, with ways to change its day or to stop it, or else a list
 * from which to start one. The lead's `cadence_id` alone decides between the two. Neither part
 * switches the view itself: each passes the lead from the server's answer to `take`, and the row
 * changes once `open.lead` arrives with the id set or cleared. Failures leave the lead as it is
 * and are told in a toast.
 */
import { useState } from 'react';
import { countSequenceDay } from '#core/lib/leads/sequenceDays.ts';
import type { Cadence } from '#core/records/lead.ts';
import { stopLeadCadence } from '#core/services/leads.ts';
import { BusyButton } from '#ui/forms/BusyButton.tsx';
import { SelectInput } from '#ui/forms/SelectInput.tsx';
import { useToday } from '#ui/hooks/useToday.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { offerUndoUntilDone } from '#ui/toasts/offerUndoUntilDone.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { DayChip } from '../../DayChip.tsx';
import type { useSequences } from '../../state/useSequences.ts';
import type { OpenLead } from '../useOpenLead.ts';
import { askForDay } from './askForDay.ts';
import { startSequenceOnce } from './startSequenceOnce.ts';
import { undoStop } from './undoStop.ts';

interface SequenceRowProps {
  readonly open: OpenLead;
  readonly choice: ReturnType<typeof useSequences>;
}

/** The sequence that a lead is on, or the way onto one. */
export function SequenceRow(props: SequenceRowProps) {
  // The two are separate components, so the state of one is dropped when the other takes over:
  // after a stop, the list begins with nothing chosen.
  return props.open.lead.cadence_id ? <Current {...props} /> : <Choice {...props} />;
}

function Current({ open, choice: { sequences } }: SequenceRowProps) {
  const { lead, take } = open;
  const today = useToday();
  const [isStopping, setIsStopping] = useState(false);
  // There may be no day to count, in which case the dialog for changing it begins with 1.
  const day = countSequenceDay(lead.cadence_started_on, today);

  async function stop() {
    setIsStopping(true);
    const answer = await stopLeadCadence(lead.id);
    setIsStopping(false);
    // Returns before an undo is offered, as nothing was stopped. The button is already free again
    // for another try.
    if (!answer.success) return toastFailure(answer, "Couldn't stop it");
    take(answer.lead);
    // `lead` is still the one from the render in which Stop was pressed, with its sequence and
    // start day. The undo needs these; `answer.lead` has already lost them.
    offerUndoUntilDone({
      message: 'Sequence stopped.',
      undo: undoStop(lead),
      failureText: "Couldn't start it again.",
    });
  }

  return (
    <section aria-label="Sequence" className="flex items-center gap-2">
      <DayChip day={day} lastDay={lead.sequence_last_day} />
      <span className="min-w-0 truncate">{sequences.find(({ id }) => id === lead.cadence_id)?.name}</span>
      <button
        type="button"
        className="tlm-btn btn-ghost btn-sm font-normal"
        aria-label="Change the day"
        onClick={() => void askForDay(open, day ?? 1)}
      >
        change
      </button>
      <BusyButton className="btn-secondary btn-sm ml-auto" isBusy={isStopping} onClick={() => void stop()}>
        Stop
      </BusyButton>
    </section>
  );
}

function Choice({ open: { lead, take }, choice: { sequences, failure, reload } }: SequenceRowProps) {
  // Option values are strings, so the choice is turned back into a number: '7' gives 7, while the
  // '' of the first option gives 0 and so undefined.
  const [chosen, setChosen] = useState<Cadence['id']>();
  const [isStarting, setIsStarting] = useState(false);
  // Kept in state so that all tries of this row share one starter. One made anew on each render
  // couldn't know of an earlier try whose answer was lost, and might start the sequence again.
  const [start] = useState(startSequenceOnce);
  // Looked up on each render: if the chosen sequence is gone from a reloaded list, the selection
  // falls back to the first option and Start is disabled.
  const sequence = sequences.find(({ id }) => id === chosen);

  async function startChosen() {
    if (!sequence) return;
    setIsStarting(true);
    const { answer } = await start({ id: lead.id, cadenceId: sequence.id });
    setIsStarting(false);
    if (answer.success) take(answer.lead);
    else toastFailure(answer, "Couldn't start that");
  }

  // A failed load matters only when there is nothing to pick from. Sequences that are already at
  // hand stay usable.
  if (failure !== undefined && sequences.length === 0) {
    return <FailureNotice onRetry={reload}>Sequences couldn't be loaded.</FailureNotice>;
  }
  return (
    <section aria-label="Sequence" className="flex flex-wrap items-center gap-2">
      <SelectInput
        size="sm"
        aria-label="Sequence"
        className="w-40! flex-1"
        value={sequence?.id ?? ''}
        onChange={({ target }) => setChosen(Number(target.value) || undefined)}
      >
        <option value="">Pick a sequence…</option>
        {sequences.map(({ id, name }) => (
          <option key={id} value={id}>
            {name}
          </option>
        ))}
      </SelectInput>
      {sequence?.sends_automatically && <span className="tlm-badge badge-warning order-last">Sends emails</span>}
      {sequence ? (
        <BusyButton className="btn-secondary" isBusy={isStarting} onClick={() => void startChosen()}>
          Start
        </BusyButton>
      ) : (
        <button type="button" className="tlm-btn btn-secondary" disabled>
          Start
        </button>
      )}
    </section>
  );
}
