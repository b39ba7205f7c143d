import { fireEvent, render, screen, within } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { expect, test, vi } from 'vitest';
import type { Column } from './column.ts';
import { DataTable, type WideLine } from './DataTable.tsx';
import { useSelection } from './useSelection.ts';

interface Boat {
  readonly id: number;
  readonly name: string;
}

const drawn = vi.fn<(name: string) => void>();
const onOpen = vi.fn<(boat: Boat) => void>();
const COLUMNS: readonly Column<Boat>[] = [
  {
    head: (boats) => `${boats?.length ?? '—'} boats`,
    cell: ({ name }, open) => {
      drawn(name);
      return (
        <button type="button" onClick={open}>
          {name}
        </button>
      );
    },
  },
  { head: 'Action', kind: 'controls', cell: ({ name }) => <button type="button">Sell {name}</button> },
];
const nameOf = ({ name }: Boat) => name;

function Boats({ rows }: { readonly rows?: readonly (Boat | WideLine)[] }) {
  const selection = useSelection<number>();
  return (
    <>
      <output>{[...selection.selected].join()}</output>
      <DataTable
        label="Boats"
        columns={COLUMNS}
        rows={rows}
        selection={{ ...selection, nameOf }}
        onOpen={(boat) => onOpen(boat)}
        empty="No boats"
      />
    </>
  );
}

const fleet = (...names: readonly string[]): readonly Boat[] => names.map((name, at) => ({ id: at + 1, name }));
const selected = () => screen.getByRole('status').textContent;

test('a row is drawn when its own values change, and for its own tick', async () => {
  const { rerender } = render(<Boats />);
  screen.getByRole('columnheader', { name: '— boats' });
  rerender(<Boats rows={fleet('Tern', 'Gannet', 'Skua')} />);
  screen.getByRole('columnheader', { name: '3 boats' });
  drawn.mockClear();
  rerender(<Boats rows={fleet('Tern', 'Puffin', 'Skua')} />); // as loaded anew
  await userEvent.click(screen.getByLabelText('Select Skua'));
  expect(drawn.mock.calls.flat()).toEqual(['Puffin', 'Skua']);
});

test('Shift ticks all rows in between, also over the head of a group', async () => {
  const [tern, ...others] = fleet('Tern', 'Gannet', 'Skua', 'Puffin');
  render(<Boats rows={[tern!, { id: 'north', wide: 'In the north' }, ...others]} />);
  const user = userEvent.setup();
  const all = screen.getByLabelText<HTMLInputElement>('Select all');
  await user.click(screen.getByLabelText('Select Skua'));
  await user.keyboard('{Shift>}');
  await user.click(screen.getByLabelText('Select Tern'));
  await user.keyboard('{/Shift}');
  expect([selected(), all.indeterminate]).toEqual(['3,1,2', true]);
  await user.click(all);
  expect(selected()).toBe('3,1,2,4');
  await user.click(all);
  expect(selected()).toBe('');
});

test('the second click of a double one ticks no other row that has come there', () => {
  render(<Boats rows={fleet('Tern', 'Gannet')} />);
  fireEvent.click(screen.getByLabelText('Select Tern'), { detail: 1 });
  fireEvent.click(screen.getByLabelText('Select Gannet'), { detail: 2 });
  expect(selected()).toBe('1');
});

test('a click opens the row, unless it is meant for a control', async () => {
  render(<Boats rows={fleet('Tern')} />);
  const [tick, name, action] = within(screen.getByRole('row', { name: /Tern/ })).getAllByRole('cell');
  for (const cell of [tick, action, within(action!).getByRole('button')]) await userEvent.click(cell!);
  expect(onOpen).not.toHaveBeenCalled();
  await userEvent.click(name!);
  await userEvent.click(within(name!).getByRole('button'));
  expect(onOpen.mock.calls).toEqual([[{ id: 1, name: 'Tern' }], [{ id: 1, name: 'Tern' }]]);
});

test('when the row with the focus is gone, the one in its place gets it', () => {
  const [tern, gannet, skua] = fleet('Tern', 'Gannet', 'Skua');
  const { rerender } = render(<Boats rows={[tern!, gannet!, skua!]} />);
  screen.getByRole('button', { name: 'Sell Gannet' }).focus();
  rerender(<Boats rows={[tern!, skua!]} />);
  expect(document.activeElement?.textContent).toBe('Sell Skua');
  rerender(<Boats rows={[tern!]} />);
  expect(document.activeElement?.textContent).toBe('Sell Tern');
});

test('a last row sums up the others, without the lines between them', () => {
  const [tern, ...others] = fleet('Tern', 'Gannet');
  const columns: readonly Column<Boat>[] = [
    { head: 'Name', cell: ({ name }) => name, sum: () => 'Total' },
    { head: 'Crew', cell: ({ id }) => id, sum: (boats) => boats.reduce((sum, { id }) => sum + id, 0) },
  ];
  const { rerender } = render(<DataTable label="Boats" columns={columns} rows={[]} />);
  expect(screen.queryByText('Total')).toBeNull();
  rerender(<DataTable label="Boats" columns={columns} rows={[tern!, { id: 'note', wide: 'At sea' }, ...others]} />);
  expect(screen.getAllByRole('row').at(-1)!.textContent).toBe('Total3');
});

test('a group is selected without its members, which open on their own', async () => {
  const crew = { id: 1, name: 'Crew' };
  const [ann, leased] = [
    { id: 2, name: 'Ann' },
    { id: 3, name: 'Leased' },
  ];
  const wide: readonly Column<Boat>[] = [{ head: '', span: 2, cell: ({ name }) => name }];
  const columnsOf = (boat: Boat) => (boat === crew ? wide : undefined);
  const lookOf = (boat: Boat) => (boat === crew ? 'group' : boat === ann ? 'member' : undefined);
  const inPlaceOfBox = (boat: Boat) => boat === leased && 'Sold';
  function Groups() {
    const selection = useSelection<number>();
    return (
      <>
        <output>{[...selection.selected].join()}</output>
        <DataTable
          label="Groups"
          columns={COLUMNS}
          columnsOf={columnsOf}
          lookOf={lookOf}
          rows={[crew, ann, leased]}
          selection={{ ...selection, nameOf, inPlaceOfBox }}
          onOpen={onOpen}
        />
      </>
    );
  }
  onOpen.mockClear();
  render(<Groups />);
  expect(screen.getAllByRole('checkbox', { name: /^Select (?!all)/ })).toHaveLength(1);
  expect(screen.getByRole('cell', { name: 'Crew' })).toMatchObject({ colSpan: 2 });
  screen.getByRole('cell', { name: 'Sold' });
  await userEvent.click(screen.getByLabelText('Select all'));
  expect(selected()).toBe('1,3');
  await userEvent.click(screen.getByRole('cell', { name: 'Ann' }));
  expect(onOpen).toHaveBeenCalledExactlyOnceWith(ann);
});
