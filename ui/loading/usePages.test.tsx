import { act, fireEvent, render, screen } from '@testing-library/react';
import { useLayoutEffect } from 'react';
import { beforeEach, expect, test, vi } from 'vitest';
import type { ServiceResult, ServiceSuccess } from '#core/records/result.ts';
import { stubListEnd } from '#testing/stubListEnd.ts';
import { Loaded } from './Loaded.tsx';
import type { Place } from './loadPages.ts';
import { MoreRows } from './MoreRows.tsx';
import { type Pages, usePages } from './usePages.ts';

interface Row {
  readonly id: string;
}
interface Answer {
  readonly list: readonly Row[];
  readonly total?: number;
}

/** What the server has: two a page. */
let stored: string[];
let isDown: boolean;
const send = vi.fn<(key: string, place: Place) => Promise<ServiceResult<Answer>>>();
let reachEnd: () => Promise<void>;

beforeEach(() => {
  stored = ['a', 'b', 'c', 'd', 'e'];
  isDown = false;
  reachEnd = stubListEnd();
  send.mockReset();
});

let pages: Pages<Answer, Row>;

interface ListProps {
  readonly of?: string;
  readonly countsRows?: boolean;
  readonly saysTotal?: boolean;
  readonly isCounted?: (row: Row) => boolean;
  readonly first?: ServiceSuccess<Answer>;
}

function List({ of = 'all', countsRows = false, saysTotal = false, isCounted, first }: ListProps) {
  const list = usePages<Answer, Row>(
    of,
    (place) => send(of, place),
    ({ list, total }, { offset }) => ({
      rows: list,
      hasMore: total === undefined ? total : offset + list.length < total,
    }),
    undefined,
    { isCounted, first },
  );
  useLayoutEffect(() => void (pages = list));
  send.mockImplementation(async (_, { page, offset }) => {
    const from = countsRows ? offset : (page - 1) * 2;
    if (isDown) return { success: false };
    const list = stored.slice(from, from + 2).map((id) => ({ id }));
    return { success: true, list, ...(saysTotal && { total: stored.length }) };
  });
  return (
    <Loaded request={list} skeleton="Loading" empty="Nothing here">
      {(rows) => (
        <>
          <p data-testid="rows">{rows.map(({ id }) => id)}</p>
          <MoreRows more={list.more} skeleton="Loading more" failureText="No more came." />
        </>
      )}
    </Loaded>
  );
}

const rows = () => screen.getByTestId('rows').textContent;
const open = (props: ListProps = {}) => act(async () => render(<List {...props} />));

test.each<[string, ListProps, number]>([
  ['pages, until one is empty', {}, 4],
  ['pages, until all are there', { saysTotal: true }, 3],
  ['pages after one that was in hand', { first: { success: true, list: [{ id: 'a' }, { id: 'b' }] } }, 3],
  ['rows, until no more come', { countsRows: true }, 4],
  ['rows, until all are there', { countsRows: true, saysTotal: true }, 3],
])('the list grows by %s', async (_, props, requests) => {
  await open(props);
  expect(rows()).toBe('ab');
  for (let turn = 0; turn < 9; turn++) await reachEnd();
  expect(rows()).toBe('abcde');
  expect(send).toHaveBeenCalledTimes(requests);
});

test('rows that came or went meanwhile are neither listed twice nor left out', async () => {
  await open({ countsRows: true });
  stored.unshift('new');
  await reachEnd(); // b again, c
  await reachEnd();
  expect(rows()).toBe('abcde');
  stored = ['new', 'a', 'c', 'd', 'e', 'f', 'g'];
  act(() => pages.change((all) => all.filter(({ id }) => id !== 'b')));
  await reachEnd();
  expect(rows()).toBe('acdefg');
});

test('rows in view that the server no longer counts, or not yet, leave none out', async () => {
  await open({ countsRows: true, isCounted: ({ id }) => id !== 'a' && id !== 'e' });
  stored = ['b', 'c', 'd', 'e', 'f']; // a fits no longer
  act(() => pages.change((all) => [{ id: 'e' }, ...all])); // made here, and sorted among the last there
  for (let turn = 0; turn < 4; turn++) await reachEnd();
  expect(rows()).toBe('eabcdf');
  expect(send.mock.calls.map(([, { offset }]) => offset)).toEqual([0, 1, 3, 5]);
});

test('a reload brings all pages up to date at once, and leaves them as they were when one fails', async () => {
  await open();
  await reachEnd();
  stored = ['A', 'B', 'C', 'D', 'E'];
  isDown = true;
  await act(() => pages.reload());
  expect(rows()).toBe('abcd');
  isDown = false;
  await act(async () => fireEvent.click(screen.getByRole('button', { name: 'Try again' })));
  expect(rows()).toBe('ABCD');
  expect(screen.queryByRole('alert')).toBeNull();
  await reachEnd();
  expect(rows()).toBe('ABCDE');
});

test('a page that fails is loaded when somebody asks for it', async () => {
  await open();
  isDown = true;
  await reachEnd();
  await reachEnd();
  expect(screen.getByRole('alert').textContent).toContain('No more came.');
  expect([rows(), send.mock.calls.length]).toEqual(['ab', 2]);
  isDown = false;
  await act(async () => fireEvent.click(screen.getByRole('button', { name: 'Try again' })));
  expect(rows()).toBe('abcd');
});

test('another key begins with its first page', async () => {
  const { rerender } = await open();
  await reachEnd();
  stored = [];
  await act(async () => rerender(<List of="done" />));
  expect(screen.getByText('Nothing here')).toBeDefined();
  expect(send).toHaveBeenLastCalledWith('done', { page: 1, offset: 0, overlap: 0 });
  expect(pages.more).toBeUndefined();
});
