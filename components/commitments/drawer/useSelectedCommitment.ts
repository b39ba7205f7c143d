import { type KeyboardEvent, useRef, useState } from 'react';
import type { Commitment } from '#core/records/planning.ts';
import type { LongListHandle } from '#ui/lists/LongList.tsx';
import { rowId } from './CommitmentRow.tsx';

interface KeyActions {
  readonly onDone: (commitment: Commitment) => void;
  readonly onDelete: (commitment: Commitment) => void;
}

/**
 * The commitment that the keys are for. When it leaves the list, the one that takes its place is selected, or else the
 * last one.
 */
export function useSelectedCommitment(commitments: readonly Commitment[], { onDone, onDelete }: KeyActions) {
  const [chosen, setChosen] = useState<{ readonly id: Commitment['id']; readonly at: number }>();
  const found = chosen ? commitments.findIndex(({ id }) => id === chosen.id) : -1;
  const at = !chosen || found >= 0 ? found : Math.min(chosen.at, commitments.length - 1);
  const selected = commitments[at];
  if (chosen?.id !== selected?.id || (selected && chosen?.at !== at)) {
    setChosen(selected && { id: selected.id, at });
  }

  const list = useRef<LongListHandle>(null);
  const show = ({ id }: Commitment) => {
    const row = document.getElementById(rowId(id));
    if (row) row.scrollIntoView({ block: 'nearest' });
    else void list.current?.scrollTo(id);
  };
  const select = (next: number) => {
    const commitment = commitments[next];
    if (!commitment) return;
    setChosen({ id: commitment.id, at: next });
    show(commitment);
  };
  const moves: Readonly<Record<string, () => void>> = {
    ArrowDown: () => select(Math.min(at + 1, commitments.length - 1)),
    ArrowUp: () => select(Math.max(at - 1, 0)),
  };
  const acts: Readonly<Record<string, (commitment: Commitment) => void>> = {
    ' ': onDone,
    Delete: onDelete,
    Backspace: onDelete,
  };
  return {
    /** Of the rows. */
    list,
    selectedId: selected?.id,
    select: ({ id }: Pick<Commitment, 'id'>) => setChosen({ id, at: commitments.findIndex((row) => row.id === id) }),
    /** For the area around the rows. Keys that are pressed on what is in a row belong to that. */
    onKeyDown(event: KeyboardEvent<HTMLElement>) {
      if (event.target !== event.currentTarget || commitments.length === 0) return;
      if (event.key === 'Escape') {
        if (selected) event.stopPropagation(); // a drawer that covers the page stays open
        setChosen(undefined);
        event.currentTarget.blur();
      }
      const move = moves[event.key];
      const act = acts[event.key];
      if (!move && !act) return;
      event.preventDefault();
      move?.();
      if (!act || !selected || event.repeat) return;
      if (isInView(document.getElementById(rowId(selected.id)), event.currentTarget)) act(selected);
      else show(selected); // nobody deletes what they don't see
    },
  };
}

function isInView(row: HTMLElement | null, box: HTMLElement): boolean {
  if (!row) return false;
  const { top, bottom } = row.getBoundingClientRect();
  const seen = box.getBoundingClientRect();
  return bottom >= seen.top && top <= seen.bottom;
}
