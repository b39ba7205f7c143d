/*
 * Lists the clients of a batch preview with a checkbox each, and below an expanded client the
 * items to bill. What is chosen belongs to the caller and changes through the functions of
 * batchChoice; only which clients are expanded is kept here. Above the table, notices offer to
 * widen the period to timers it would leave out. Widening calls onChangePeriod, and the list shows
 * whatever preview comes in next.
 */
import { CircleCheck, Clock, Info } from 'lucide-react';
import { type Dispatch, type SetStateAction, useMemo, useState } from 'react';
import { counted } from '#core/lib/counted.ts';
import { readDay } from '#core/lib/time.ts';
import type { BatchPreview } from '#core/records/batchInvoice.ts';
import { FormAction } from '#ui/dialogs/FormAction.tsx';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { DataTable } from '#ui/lists/DataTable.tsx';
import { scrollBoxOf } from '#ui/lists/scrollBoxOf.ts';
import { type BatchChoice, chooseAll, chooseClients, chooseItem, chosenPart } from './batchChoice.ts';
import { batchColumns, type BatchRow } from './batchColumns.tsx';
import { BatchItems } from './BatchItems.tsx';
import type { BatchPeriod } from './defaultBatchPeriod.ts';

interface BatchClientsProps {
  readonly preview: BatchPreview;
  readonly choice: BatchChoice;
  /**
   * Takes a function of the latest choice as well as a value. The handlers below pass functions,
   * so that quick clicks in a row build on one another.
   */
  readonly onChoose: Dispatch<SetStateAction<BatchChoice>>;
  readonly onChangePeriod: (period: BatchPeriod) => Promise<void>;
}

/** Most rows are chosen, so that is no news. The sum stays in view while the dialog scrolls. */
const TABLE =
  'overflow-visible! [&_.is-chosen]:bg-transparent [&_tfoot]:sticky [&_tfoot]:-bottom-5 max-md:[&_tfoot]:-bottom-3 [&_tfoot]:bg-raised [&_tfoot_td]:align-middle md:[&_:is(td,th)]:px-2';
/** Whose work it is: two of them may have one payer. */
const nameOf = ({ client }: BatchRow) => client.client_name;

/** Who can be billed for a period, and for what. */
export function BatchClients({ preview, choice, onChoose, onChangePeriod }: BatchClientsProps) {
  // The period is read from the preview, so the dates shown are those the listed clients belong
  // to.
  const { from, to, next_invoice_id_start, clients, earlier_timers: earlier, later_timers: later } = preview;
  // The element that scrolls around the notice. It is known only once the notice is mounted, so it
  // is kept in state: the table starts with null and gets the element with the next render.
  const [box, setBox] = useState<HTMLElement | null>(null);
  const [expanded, setExpanded] = useState<ReadonlySet<BatchRow['id']>>(new Set());
  const toggle = useSteadyCallback((id: BatchRow['id']) => {
    // A copy, since React takes the same set for unchanged state and wouldn't render again.
    const next = new Set(expanded);
    // Deleting returns false when the id wasn't there, and then the client is to be expanded.
    if (!next.delete(id)) next.add(id);
    setExpanded(next);
  });
  // The columns are kept as long as the period and the toggle stay the same, whatever is chosen or
  // expanded.
  const columns = useMemo(() => batchColumns(toggle, { from, to }), [toggle, from, to]);
  const lines = useMemo(
    () =>
      clients.flatMap((client) => {
        const id = client.client_id;
        const chosen = chosenPart(client, choice);
        // The chosen part is worked out for clients that are unchecked too; isBilled alone tells
        // whether the client is among those to bill.
        const row = { id, client, chosen, isBilled: choice.clients.has(id), isExpanded: expanded.has(id) };
        // The items are built only for expanded clients; the others add a single line.
        if (!row.isExpanded) return [row];
        const items = (
          <BatchItems
            client={client}
            chosen={chosen}
            onChoose={(...item) => onChoose((now) => chooseItem(now, ...item))}
          />
        );
        // The second line spans the table and needs an id of its own, as the client's id is taken
        // by the row above it.
        return [row, { id: `${id} items`, wide: items }];
      }),
    [clients, choice, expanded, onChoose],
  );
  // The notice on earlier timers appears whether or not there are clients, and including them
  // moves only the start of the period. Later timers are offered only when the period has nobody
  // to bill, and then only the end moves.
  return (
    <>
      <p
        ref={(element) => setBox((element && scrollBoxOf(element)) ?? null)}
        className="tlm-notice text-12 leading-4.5 [&_b]:font-semibold"
      >
        <Info className="tlm-i" />
        <span>
          Period: <b>{from}</b> to <b>{to}</b>. Invoice numbers will start at <b>#{next_invoice_id_start}</b>. Skip a
          client (uncheck) to leave their time uninvoiced for now.
        </span>
      </p>
      {earlier && (
        <LeftTimers
          text={`${counted(earlier.count, 'timer')} from ${dayName(earlier.from)} to ${dayName(earlier.to)}`}
          work={() => onChangePeriod({ from: earlier.from, to })}
        />
      )}
      {clients.length === 0 && later && (
        <LeftTimers
          text={`${counted(later.count, 'timer')} since ${dayName(later.from)}`}
          work={() => onChangePeriod({ from, to: later.to })}
        />
      )}
      {clients.length === 0 ? (
        <p className="grid justify-items-center gap-2 py-10 text-ink-2">
          <CircleCheck className="tlm-i tlm-i-24 text-success-ink" />
          Nothing to bill in this period.
        </p>
      ) : (
        <DataTable
          label="Clients to bill"
          columns={columns}
          rows={lines}
          selection={{
            selected: choice.clients,
            // Gets the ids of the rows concerned, whereas choosing all needs the clients
            // themselves from the preview.
            select: (ids, isChosen) => onChoose((now) => chooseClients(now, ids, isChosen)),
            selectAll: (isChosen) => onChoose((now) => chooseAll(now, clients, isChosen)),
            nameOf,
          }}
          box={box}
          className={TABLE}
        />
      )}
    </>
  );
}

/**
 * Leaves the year out. A day that can't be read is shown as it came.
 */
const dayName = (day: string) => readDay(day)?.format('MMMM D') ?? day;

interface LeftTimersProps {
  readonly text: string;
  /** Takes them into the period. */
  readonly work: () => Promise<void>;
}

/** Timers that the period would leave behind. */
function LeftTimers({ text, work }: LeftTimersProps) {
  // The button runs the work through FormAction and gives it the promise of the period's change.
  return (
    <div className="tlm-notice is-warning text-12">
      <Clock className="tlm-i" />
      <span className="flex-1 text-pretty">Not invoiced yet: {text}.</span>
      <FormAction className="btn-secondary btn-sm" work={work}>
        Include
      </FormAction>
    </div>
  );
}
