import type { Column } from '#ui/lists/column.ts';
import type { SkippableRow } from './useSkippedRows.ts';

interface SkipColumn<Sent> {
  readonly width: number;
  /** Tells the buttons of the rows apart. */
  readonly nameOf: (sent: Sent) => string;
  readonly onToggle: (id: string) => void;
  /** What stands in place of the button where there is no choice. */
  readonly blockedText?: string;
}

/** The column in which a row is left out of an import, or taken in again. */
export const skipColumn = <Sent,>({
  width,
  nameOf,
  onToggle,
  blockedText,
}: SkipColumn<Sent>): Column<SkippableRow<Sent>> => ({
  head: 'Action',
  width,
  kind: 'controls',
  onPhone: 'end',
  cell: ({ id, sent, isBlocked, isSkipped }) =>
    isBlocked ? (
      <span className="text-ink-3">{blockedText}</span>
    ) : (
      <button
        type="button"
        className="tlm-target font-medium text-primary-ink underline underline-offset-2"
        onClick={() => onToggle(id)}
      >
        {isSkipped ? 'Include' : 'Skip'}
        <span className="tlm-sr"> {nameOf(sent)}</span>
      </button>
    ),
});
