import { useMemo, useState } from 'react';
import { Confidential } from '#components/presentation/Confidential.tsx';
import { Money } from '#components/presentation/Money.tsx';
import { usePresentationMode } from '#components/presentation/usePresentationMode.ts';
import { formatMoney } from '#core/lib/formatMoney.ts';
import { findMoneyError, readAmount } from '#core/lib/money.ts';
import { changeRow } from '#core/store/lists.ts';
import { EditableCell } from '#ui/forms/EditableCell.tsx';
import type { Refusal } from '#ui/forms/refusal.ts';
import type { Column } from '#ui/lists/column.ts';
import { DataTable } from '#ui/lists/DataTable.tsx';
import { HarbourPicker } from './SearchPickers.tsx';
import { Specimen } from './Specimen.tsx';

const LINES = [
  { id: 1, work: 'Trail-finder map', harbour: 'Bergen', rate: 95, hours: 12.5 },
  { id: 2, work: 'Price list', harbour: 'Kiel', rate: 80, hours: 3 },
  { id: 3, work: '', harbour: '', rate: 95, hours: 0.25 },
] as const;

type Line = { readonly [Field in keyof (typeof LINES)[number]]: Field extends 'work' | 'harbour' ? string : number };

const ANSWER_MS = 600;

/** What a cell needs of its table. */
type SaveIn = (id: number, change: Partial<Line>) => Promise<Refusal | undefined>;

export default function EditableCells() {
  const [lines, setLines] = useState<readonly Line[]>(LINES);
  const columns = useMemo(
    () =>
      editedColumns(async (id, change) => {
        await new Promise((resolve) => setTimeout(resolve, ANSWER_MS));
        if (change.rate && change.rate > 100) return { message: 'At most $100.' };
        setLines((now) => changeRow(now, id, () => change));
        return undefined;
      }),
    [],
  );
  return (
    <Specimen label="Edited in its place; Tab leads from cell to cell, rates over $100 are refused" className="">
      <DataTable label="Lines of an invoice" columns={columns} rows={lines} />
    </Specimen>
  );
}

const editedColumns = (save: SaveIn): readonly Column<Line>[] => [
  {
    head: 'Description',
    width: 160,
    grows: true,
    onPhone: 'title',
    cell: ({ id, work }) => (
      <EditableCell
        label="Description"
        value={work}
        text={work}
        content={<b className="font-medium text-ink">{work}</b>}
        placeholder="Describe the work"
        read={(text) => text.trim()}
        save={(next) => save(id, { work: next })}
      />
    ),
  },
  {
    head: 'Harbour',
    width: 176,
    onPhone: 'line',
    cell: ({ id, harbour }) => (
      <EditableCell
        label="Harbour"
        value={harbour}
        text={harbour}
        placeholder="Choose a harbour"
        read={(text) => text}
        save={(next) => save(id, { harbour: next })}
      >
        {(text, onText) => <HarbourPicker label="Harbour" chosen={text} onChoose={(next = '') => onText(next)} />}
      </EditableCell>
    ),
  },
  {
    head: 'Rate',
    width: 112,
    kind: 'number',
    onPhone: 'fact',
    cell: ({ id, rate }) => <Rate rate={rate} save={(next) => save(id, { rate: next })} />,
  },
  {
    head: 'Hours',
    width: 112,
    kind: 'number',
    onPhone: 'fact',
    cell: ({ id, hours }) => (
      <EditableCell
        label="Hours"
        value={hours}
        text={String(hours)}
        read={(text) => (text.trim() ? Number(text) : undefined)}
        save={(next) => save(id, { hours: next })}
      />
    ),
  },
  {
    head: (lines = []) => (
      <>
        Sum: <Money amount={lines.reduce((sum, { rate, hours }) => sum + rate * hours, 0)} kind="clientRate" />
      </>
    ),
    width: 144,
    kind: 'number',
    onPhone: 'key',
    cell: ({ rate, hours }) => <Money amount={rate * hours} kind="clientRate" className="font-medium" />,
  },
];

interface RateProps {
  readonly rate: number;
  readonly save: (rate: number) => Promise<Refusal | undefined>;
}

function Rate({ rate, save }: RateProps) {
  const { hides } = usePresentationMode();
  return (
    <Confidential isHidden={hides('clientRate')}>
      <EditableCell
        label="Rate"
        value={rate}
        text={formatMoney(rate)}
        content={<Money amount={rate} kind="clientRate" />}
        read={readAmount}
        findError={findMoneyError}
        save={save}
      />
    </Confidential>
  );
}
