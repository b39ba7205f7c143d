import { Pencil, Trash2 } from 'lucide-react';
import { type ReactNode, useCallback, useEffect, useId, useLayoutEffect, useMemo, useRef, useState } from 'react';
import { IconButton } from '../forms/IconButton.tsx';
import { findFormDraft } from '../forms/useFormDraft.ts';
import { FrameQuestions, useGuardedSteps } from '../hooks/useGuardedSteps.ts';
import { useSteadyCallback } from '../hooks/useSteadyCallback.ts';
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

/** A table whose rows can be changed, one at a time, and deleted. */
export function EditableTable<Row extends { readonly id: number }>({
  columns,
  rows,
  nameOf,
  formName,
  form,
  onDelete,
  selection,
  ...table
}: EditableTableProps<Row>) {
  const ownId = useId();
  const [editedId, setEditedId] = useState<number>();
  const { questions, guard } = useGuardedSteps();
  const [box, setBox] = useState<HTMLElement>();
  const findBox = useCallback((element: Element | null) => void (element && setBox(scrollBoxOf(element))), []);
  useEffect(() => {
    const ids = rows.map(({ id }) => id);
    void findFormDraft(formName, ids).then((typed) => setEditedId((now) => now ?? typed));
  }, [rows, formName]);

  // The form is gone: its row's button gets the focus back.
  const lastId = useRef(editedId);
  useLayoutEffect(() => {
    if (editedId === undefined) document.getElementById(`${ownId}${lastId.current}`)?.focus({ preventScroll: true });
    lastId.current = editedId;
  }, [editedId, ownId]);

  const edit = useSteadyCallback(({ id }: Row) => guard(() => setEditedId(id === editedId ? undefined : id)));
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
            <IconButton Icon={Trash2} label="Delete" subject={nameOf(row)} onClick={() => remove(row)} />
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
        const wide = <FrameQuestions value={questions}>{formOf(row, () => setEditedId(undefined))}</FrameQuestions>;
        return [row, { id: `form ${row.id}`, wide, stays: true }];
      }),
    [rows, editedId, questions, formOf],
  );
  return (
    <div ref={findBox}>
      <DataTable
        {...table}
        {...(box && { box })}
        {...(selection && { selection })}
        columns={allColumns}
        rows={lines}
        lookOf={(row) => (row.id === editedId ? 'edited' : undefined)}
      />
    </div>
  );
}
