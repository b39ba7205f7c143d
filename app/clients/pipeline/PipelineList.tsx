import { useCallback } from 'react';
import type { Client } from '#core/records/client.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import type { BoardColumn } from '#ui/lists/Board.tsx';
import { LongList } from '#ui/lists/LongList.tsx';
import { DRAWN_WHOLE } from '#ui/lists/useDrawnRows.ts';
import { PipelineCard } from './PipelineCard.tsx';

interface PipelineListProps {
  readonly columns: readonly BoardColumn<Client>[];
  readonly onOpen: (id: Client['id']) => void;
}

/** The same clients below each other. Stages without any are left out. */
export function PipelineList({ columns, onOpen }: PipelineListProps) {
  const open = useSteadyCallback(onOpen);
  const draw = useCallback(
    (client: Client) => (
      <button
        type="button"
        className="flex h-full w-full items-center justify-between gap-4 border-t border-line px-4 text-left hover:bg-canvas"
        onClick={() => open(client.id)}
      >
        <PipelineCard client={client} />
        {client.email && <small className="truncate text-12 text-ink-3 max-md:hidden">{client.email}</small>}
      </button>
    ),
    [open],
  );
  const filled = columns.filter(({ cards }) => cards.length > 0);
  const isLong = filled.reduce((sum, { cards }) => sum + cards.length, 0) > DRAWN_WHOLE;
  if (filled.length === 0) return <p className="tlm-empty">No clients found.</p>;
  return (
    <div className="flex flex-col gap-3">
      {filled.map(({ id, title, color, cards }) => (
        <section key={id} aria-label={title} className="tlm-card p-0!">
          <h2 className="flex h-11 items-center gap-2 px-4 font-semibold">
            <i className="tlm-dot" style={{ color }} />
            {title}
            <span className="font-medium text-ink-3">({cards.length})</span>
          </h2>
          <LongList label={title} items={cards} rowHeight={45} wholeUpTo={isLong ? 0 : undefined}>
            {draw}
          </LongList>
        </section>
      ))}
    </div>
  );
}
