import { Pencil, Trash2 } from 'lucide-react';
import { type ReactNode, useEffect, useId, useLayoutEffect, useMemo, useRef, useState } from 'react';
import { IconButton } from '../forms/IconButton.tsx';
import { findFormDraft } from '../forms/useFormDraft.ts';
import { FrameQuestions, useGuardedSteps } from '../hooks/useGuardedSteps.ts';
import { useSteadyCallback } from '../hooks/useSteadyCallback.ts';
import { oncePerPress } from '../keyboard/oncePerPress.ts';
import type { Column } from './column.ts';
import { DataTable } from './DataTable.tsx';
import { scrollBoxOf } from './scrollBoxOf.ts';
import type { TickedRows } from './useTicks.ts';

interface EditableTableProps<Row extends { readonly id: number }> {
  readonly label: string;
  /** Keep the same columns while nothing changes. */
  readonly columns: readonly Column<Row>[];
  readonly rows: readonly Row[];
  readonly selection?: TickedRows<Row>;
  readonly empty: string;
  /** Tells the buttons of the rows apart. Keep the same function. */
  readonly nameOf: (row: Row) => string;
  /** The name of the form's draft: a row with words that were typed earlier opens by itself. */
  readonly formName: string;
  /** Changes a row, right below it. */
  readonly form: (row: Row, close: () => void) => ReactNode;
  readonly onDelete: (row: Row) => void;
}

/** It lies in the table, without an edge of its own. */
const FORM = 'p-0! [&>form]:mb-0 [&>form]:rounded-none [&>form]:border-0';

/** A table whose rows can be changed, one at a time, and deleted. */
export function EditableTable<Row extends { readonly id: number }>({
  columns,
  rows,
  nameOf,
  formName,
  form,
  onDelete,
  selection,
  ...others
}: EditableTableProps<Row>) {
  const ownId = useId();
  const table = useRef<HTMLDivElement>(null);
  const [editedId, setEditedId] = useState<number>();
  const { questions, guard } = useGuardedSteps();
  const [box, setBox] = useState<HTMLElement>();
  useLayoutEffect(() => setBox(scrollBoxOf(table.current!)), []);
  useEffect(() => {
    const ids = rows.map(({ id }) => id);
    void findFormDraft(formName, ids).then((typed) => setEditedId((now) => now ?? typed));
  }, [rows, formName]);

  // Who opens the form goes on in it; once it is gone, its row's button gets the focus back.
  const nextFocus = useRef<'form' | number>(undefined);
  useLayoutEffect(() => {
    const { current: next } = nextFocus;
    nextFocus.current = undefined;
    if (next === 'form') table.current!.querySelector<HTMLElement>('form :is(input, select, button)')?.focus();
    else if (next !== undefined) document.getElementById(`${ownId}${next}`)?.focus({ preventScroll: true });
  }, [editedId, ownId]);

  const show = (id: number | undefined) => {
    nextFocus.current = id === undefined ? editedId : 'form';
    setEditedId(id);
  };
  const close = useSteadyCallback(() => show(undefined));
  const edit = useSteadyCallback(({ id }: Row) => guard(() => show(id === editedId ? undefined : id)));
  const remove = useSteadyCallback(onDelete);
  const formOf = useSteadyCallback(form);
  const allColumns = useMemo<readonly Column<Row>[]>(
    () => [
      ...columns,
      {
        head: <span className="block text-right">Actions</span>,
        width: 84,
        kind: 'controls',
        onPhone: 'end',
        cell: (row) => (
          <span className="-my-1 flex justify-end">
            <IconButton
              Icon={Pencil}
              id={`${ownId}${row.id}`}
              label="Edit"
              subject={nameOf(row)}
              onClick={() => edit(row)}
            />
            <IconButton Icon={Trash2} label="Delete" subject={nameOf(row)} {...oncePerPress(() => void remove(row))} />
          </span>
        ),
      },
    ],
    [columns, nameOf, ownId, edit, remove],
  );
  const lines = useMemo(
    () =>
      rows.flatMap((row) => {
        if (row.id !== editedId) return [row];
        const wide = <FrameQuestions value={questions}>{formOf(row, close)}</FrameQuestions>;
        return [row, { id: `form ${row.id}`, wide, stays: true, className: FORM }];
      }),
    [rows, editedId, questions, formOf, close],
  );
  return (
    <div ref={table}>
      <DataTable
        {...others}
        {...(box && { box })}
        {...(selection && { selection })}
        columns={allColumns}
        rows={lines}
        lookOf={(row) => (row.id === editedId ? 'edited' : undefined)}
      />
    </div>
  );
}
