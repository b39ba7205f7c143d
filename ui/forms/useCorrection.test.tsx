import { act, renderHook } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import type { ServiceResult } from '#core/records/result.ts';
import type { FormPart } from './formChanges.ts';
import { useCorrection } from './useCorrection.ts';

interface Item {
  readonly title: string;
  readonly cost: string;
}

const PARTS: readonly FormPart<Item>[] = [
  { label: 'Title', fields: ['title'] },
  { label: 'Cost', fields: ['cost'] },
];

test('a correction leaves what others have changed, and replaces it only for who has read it', async () => {
  const send = vi.fn<(item: Item) => Promise<ServiceResult>>().mockResolvedValue({ success: true });
  const { result } = renderHook(() => useCorrection(PARTS, { title: 'Maps', cost: '5' }));
  let form: Item = { title: 'Maps', cost: '6' };
  const save = (newest?: Item) =>
    act(() =>
      result.current.correct({
        form,
        change: (next) => (form = next),
        load: async () => ({ success: true, newest }),
        send,
      }),
    );

  send.mockResolvedValueOnce({ success: false }); // it has arrived
  await save({ title: 'Trail maps', cost: '5' });
  form = { title: 'Maps', cost: '7' };
  await save({ title: 'Trail maps', cost: '6' });
  expect(send.mock.calls.map(([sent]) => sent)).toEqual(['6', '7'].map((cost) => ({ title: 'Trail maps', cost })));

  const theirs = { title: 'Trail maps', cost: '8' };
  const refused = await save(theirs);
  expect(refused).toMatchObject({ errors: { cost: [expect.stringContaining('changed this to “8”')] } });
  expect([form, send.mock.calls.length]).toEqual([{ title: 'Trail maps', cost: '7' }, 2]);
  await save(theirs);
  expect(send).toHaveBeenLastCalledWith({ title: 'Trail maps', cost: '7' }, { cost: '7' });
});
