import { act, renderHook, waitFor } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { clearPersonalState } from '#core/session/personalState.ts';
import { useKeptField } from './useKeptField.ts';

const open = (stored: string) =>
  renderHook((now) => useKeptField('Rate', now), {
    initialProps: stored,
  });

afterEach(() => act(async () => clearPersonalState()));

test('what came back gives way to what somebody else has stored; what is typed now stays', async () => {
  const first = open('1');
  act(() => first.result.current.type('2'));
  first.rerender('3');
  expect(first.result.current).toMatchObject({ text: '2', from: '1', isBack: false });
  first.unmount();

  const second = open('1');
  await waitFor(() => expect(second.result.current).toMatchObject({ text: '2', isBack: true }));
  second.rerender('3');
  expect(second.result.current).toMatchObject({ text: '3', from: undefined, isBack: false });
  await act(() => second.result.current.save(async () => {})); // as a field that is passed by
  expect(second.result.current.draft.outdated).toMatchObject([{ label: 'Rate', words: '2' }]);
  act(() => second.result.current.draft.outdated[0]!.use());
  expect(second.result.current).toMatchObject({ text: '2', from: '3' });
});

test('what is being saved is kept until the server has it, and what is typed meanwhile beyond that', async () => {
  const { result, rerender } = open('1');
  act(() => result.current.type('2'));
  let answer = () => {};
  let saving: Promise<void> | undefined;
  act(() => void (saving = result.current.save(() => new Promise<void>((resolve) => (answer = resolve)))));
  rerender('2'); // it shows as stored at once
  expect(result.current).toMatchObject({ text: '2', from: '1', isSaving: true });
  act(() => result.current.type('25'));
  await act(async () => {
    answer();
    await saving;
  });
  expect(result.current).toMatchObject({ text: '25', from: '2', isSaving: false });
  act(() => result.current.type('2'));
  rerender('4');
  expect(result.current).toMatchObject({ text: '4', from: undefined });
});
