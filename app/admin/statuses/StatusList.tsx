/*
 * Lists the statuses that remain, lets people reorder them, and shows the removed ones below with
 * a way back. It derives everything from `edited` and sends each change up through `edit`. Moves
 * arrive as positions and are turned into values before they reach the workflow.
 */
import { useMemo, useRef } from 'react';
import type { StatusRow } from '#core/records/task.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { SortableList } from '#ui/lists/SortableList.tsx';
import { useFocusInPlace } from '#ui/lists/useFocusInPlace.ts';
import { type EditedStatuses, moveStatus, putBack, remaining } from './editedStatuses.ts';
import { RemovedStatuses } from './RemovedStatuses.tsx';
import { StatusBox, StatusLine } from './StatusLine.tsx';

interface StatusListProps {
  readonly edited: EditedStatuses;
  readonly edit: (step: (now: EditedStatuses) => EditedStatuses) => void;
  /** The last one that was added. */
  readonly added: StatusRow['value'] | undefined;
  readonly isSaving: boolean;
}

/** The statuses in their order, which people change by dragging or by keyboard. */
export function StatusList({ edited, edit, added, isSaving }: StatusListProps) {
  const isDark = useSelect('dark', Boolean);
  const list = useRef<HTMLUListElement>(null);
  // Filtering keeps the row objects themselves, and the search for removed rows further down
  // relies on that: it compares by identity, so copies made here would make every row look
  // removed.
  const statuses = useMemo(() => remaining(edited), [edited]);
  const ids = useMemo(() => statuses.map(({ value }) => value), [statuses]);
  const focusInPlace = useFocusInPlace(list, statuses);
  // Expects a value out of `ids`; for another one there would be no status to return.
  const statusOf = (value: StatusRow['value']) => statuses.find((status) => status.value === value)!;
  return (
    <fieldset disabled={isSaving} className="min-w-0">
      <SortableList
        ids={ids}
        nameOf={(value) => statusOf(value).title}
        drawInHand={(value) => <StatusBox status={statusOf(value)} isDark={isDark} />}
        onMove={(from, to) => edit((now) => moveStatus(now, ids[from]!, ids[to]!))}
      >
        <ul ref={list} aria-labelledby="statuses-title" className="flex flex-col gap-1" {...focusInPlace}>
          {statuses.map((status) => (
            <StatusLine
              key={status.value}
              status={status}
              typed={edited.typed.get(status.value)}
              edit={edit}
              isDark={isDark}
              isFixed={isSaving || ids.some((value) => edited.typed.has(value))}
              isNew={status.value === added}
            />
          ))}
        </ul>
      </SortableList>
      <RemovedStatuses
        statuses={edited.rows.filter((row) => !statuses.includes(row))}
        onUndo={({ value }) => edit((now) => putBack(now, value))}
      />
    </fieldset>
  );
}
