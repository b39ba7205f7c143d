/*
 * Draws a commitment that is no longer open, struck through, with a button to reopen it and a menu
 * that offers deletion to whoever made it. Both acts are handed to callbacks from the drawer, and
 * nothing is changed here. The small line below the text puts together the missed mark, the due
 * day and the age of the last update, as far as each applies.
 */
import { Check, Trash2 } from 'lucide-react';
import { memo } from 'react';
import { useIsOwnCommitment } from '#core/commitments/useIsOwnCommitment.ts';
import { now, readDay, readInstant } from '#core/lib/time.ts';
import type { Commitment } from '#core/records/planning.ts';
import { useOnClock } from '#ui/hooks/useOnClock.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { passFocusOn } from '#ui/overlay/passFocusOn.ts';
import { CommitmentText } from '../text/CommitmentText.tsx';
import { RowMenu } from './RowMenu.tsx';

interface ResolvedCommitmentRowProps {
  readonly commitment: Commitment;
  /** Opens it once more. */
  readonly onUndone: (commitment: Commitment) => void;
  readonly onDelete: (commitment: Commitment) => void;
}

/** A commitment that was kept or missed. */
export const ResolvedCommitmentRow = memo(function ResolvedCommitmentRow({
  commitment,
  onUndone,
  onDelete,
}: ResolvedCommitmentRowProps) {
  const { description, status, due_date, updated_at } = commitment;
  const isOwn = useIsOwnCommitment()(commitment);
  // The row tests for 'missed' alone, so a commitment with another status is drawn as one that was
  // kept.
  const isMissed = status === 'missed';
  // An age goes stale without a change of props, which is why it is read through `useOnClock`.
  // When `updated_at` yields no instant the age is undefined, and `filter(Boolean)` below drops
  // it, so a due day on its own stands without the dot.
  const age = useOnClock(() => readInstant(updated_at)?.from(now()));
  return (
    <div className="group relative flex gap-2.5 rounded-control py-2 pr-2 pl-2.5 hover:bg-fill">
      <HoverTooltip text="Reopen" className="inline-flex self-start">
        <button
          ref={passFocusOn}
          type="button"
          className="tlm-target mt-px grid size-4.5 place-items-center rounded-[5px] bg-success text-white pointer-coarse:size-5.5"
          aria-label="Reopen"
          onClick={() => onUndone(commitment)}
        >
          <Check className="tlm-i tlm-i-14" />
        </button>
      </HoverTooltip>
      <div className="min-w-0 flex-1 pr-5 wrap-anywhere">
        <CommitmentText
          description={description}
          className={`whitespace-pre-line line-through ${isMissed ? 'text-danger-ink' : 'text-ink-3'}`}
        />
        <p className="mt-0.5 text-11 text-ink-3">
          {isMissed && <span className="mr-2 font-medium text-danger-ink">Missed</span>}
          {[readDay(due_date)?.format('MMM D'), age].filter(Boolean).join(' · ')}
        </p>
      </div>
      <RowMenu
        description={description}
        entries={[isOwn && { Icon: Trash2, label: 'Delete', isDanger: true, onPick: () => onDelete(commitment) }]}
      />
    </div>
  );
});
