import type { Client } from '#core/records/client.ts';
import type { BoardColumn } from '#ui/lists/Board.tsx';
import { PipelineCard } from './PipelineCard.tsx';

interface PipelineListProps {
  readonly columns: readonly BoardColumn<Client>[];
  readonly onOpen: (id: Client['id']) => void;
}

/** The same clients below each other. Stages without any are left out. */
export function PipelineList({ columns, onOpen }: PipelineListProps) {
  const filled = columns.filter(({ cards }) => cards.length > 0);
  if (filled.length === 0) return <p className="tlm-empty">No clients match.</p>;
  return (
    <div className="flex flex-col gap-3">
      {filled.map(({ id, title, color, cards }) => (
        <section key={id} aria-label={title} className="tlm-card p-0!">
          <h2 className="flex h-11 items-center gap-2 px-4 font-semibold">
            <i className="tlm-dot" style={{ color }} />
            {title}
            <span className="font-medium text-ink-3">({cards.length})</span>
          </h2>
          <ul>
            {cards.map((client) => (
              <li key={client.id} className="border-t border-line">
                <button
                  type="button"
                  className="flex min-h-11 w-full items-center justify-between gap-4 px-4 py-2 text-left hover:bg-canvas"
                  onClick={() => onOpen(client.id)}
                >
                  <PipelineCard client={client} />
                  {client.email && <small className="truncate text-12 text-ink-3 max-md:hidden">{client.email}</small>}
                </button>
              </li>
            ))}
          </ul>
        </section>
      ))}
    </div>
  );
}
