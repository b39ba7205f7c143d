import { type KeyboardEvent, useState } from 'react';
import type { Commitment } from '#core/records/planning.ts';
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

  const select = (next: number) => {
    const commitment = commitments[next];
    if (!commitment) return;
    setChosen({ id: commitment.id, at: next });
    document.getElementById(rowId(commitment.id))?.scrollIntoView({ block: 'nearest' });
  };
  const keys: Readonly<Record<string, () => void>> = {
    ArrowDown: () => select(Math.min(at + 1, commitments.length - 1)),
    ArrowUp: () => select(Math.max(at - 1, 0)),
    ' ': () => selected && onDone(selected),
    Delete: () => selected && onDelete(selected),
    Backspace: () => selected && onDelete(selected),
  };
  return {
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
      const act = keys[event.key];
      if (!act) return;
      event.preventDefault();
      if (!event.repeat || event.key.startsWith('Arrow')) act();
    },
  };
}
