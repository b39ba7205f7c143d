import { act, renderHook } from '@testing-library/react';
import { StrictMode } from 'react';
import { expect, test, vi } from 'vitest';
import { NO_ANSWER } from '#core/api/noAnswer.ts';
import type { ServiceFailure, ServiceResult, ServiceSuccess } from '#core/records/result.ts';
import { useRequest } from './useRequest.ts';

interface Told {
  readonly text: string;
}

/** A component that loads by its key, and a server that answers when the test says so. */
function open(firstKey: string | undefined) {
  const sent: { readonly key?: string; readonly signal: AbortSignal; readonly answer: Answer }[] = [];
  const { result, rerender, unmount } = renderHook(
    ({ key }: { readonly key: string | undefined }) =>
      useRequest<Told>(key, (signal) => new Promise((resolve) => sent.push({ key, signal, answer: resolve }))),
    { initialProps: { key: firstKey }, wrapper: StrictMode },
  );
  const answer = (at: number, given: string | ServiceFailure) =>
    act(async () => sent.at(at)!.answer(typeof given === 'string' ? { success: true, text: given } : given));
  return {
    sent,
    answer,
    unmount,
    show: (key: string | undefined) => rerender({ key }),
    now: () => result.current,
    /** What the component can show. */
    shown() {
      const { data, previous, isLoading, failure } = result.current;
      return [data?.text, previous?.text, isLoading ? 'loading' : failure];
    },
  };
}
type Answer = (result: ServiceResult<Told>) => void;

test('only the answer to the present key counts, however late another one comes', async () => {
  const { show, shown, answer, sent } = open('a');
  show('b');
  show('c');
  await answer(-1, 'C');
  await answer(-2, 'B');
  await answer(0, 'A');
  expect(shown()).toEqual(['C', undefined, undefined]);
  expect(sent.map(({ signal }) => signal.aborted)).toEqual([true, true, true, false]); // StrictMode begins twice
});

test('the last answers stay: to this key while it is asked again, and to the one before', async () => {
  const { show, shown, answer, now } = open(undefined);
  expect(shown()).toEqual([undefined, undefined, 'loading']);
  show('a');
  await answer(-1, 'A');
  expect(now().previousKey).toBeUndefined();
  show('b');
  expect(shown()).toEqual([undefined, 'A', 'loading']);
  expect(now().previousKey).toBe('a');
  await answer(-1, 'B');
  expect(shown()).toEqual(['B', 'A', undefined]);
  show('a');
  expect(shown()).toEqual(['A', 'B', undefined]);
  expect(now().previousKey).toBe('b');
  await answer(-1, 'A2');
  expect(shown()).toEqual(['A2', 'B', undefined]);
  act(() => void now().reload());
  expect(shown()).toEqual(['A2', 'B', undefined]);
  await answer(-1, 'A3');
  expect(shown()).toEqual(['A3', 'B', undefined]);
});

test.each([
  [{ success: false, status: 422, message: 'Choose a client.' }, 'Choose a client.'],
  [{ success: false, error: 'Failed to fetch' }, NO_ANSWER],
  [{ success: false, aborted: true }, NO_ANSWER], // the time limit passed
  [{ success: false, signedOut: true }, undefined],
] satisfies [ServiceFailure, string | undefined][])(
  '%o is told as "%s", beside what is there',
  async (refusal, text) => {
    const { show, shown, answer, now } = open('a');
    await answer(-1, refusal);
    expect(shown()).toEqual([undefined, undefined, text ?? 'loading']);
    act(() => void now().reload());
    await answer(-1, 'A');
    expect(shown()).toEqual(['A', undefined, undefined]);
    act(() => void now().reload());
    await answer(-1, refusal);
    expect(shown()).toEqual(['A', undefined, text]);
    show('b');
    expect(shown()).toEqual([undefined, 'A', 'loading']);
  },
);

test('an answer to a request sent before a change is dropped, and asked for once more', async () => {
  const { now, shown, answer, sent } = open('a');
  act(() => now().change((told) => ({ ...told, text: 'unseen' }))); // such as what was added while the list loads
  await answer(-1, 'A without it');
  expect(shown()).toEqual([undefined, undefined, 'loading']);
  await answer(-1, 'A');

  let isDone = false;
  act(
    () =>
      void now()
        .reload()
        .then(() => (isDone = true)),
  );
  act(() => now().change((told) => ({ ...told, text: `${told.text} changed` })));
  await answer(-1, 'older');
  expect([shown()[0], isDone]).toEqual(['A changed', false]);
  await answer(-1, 'newer');
  expect([shown()[0], isDone]).toEqual(['newer', true]);

  expect(sent).toHaveLength(5);
});

test('changes without a pause keep no answer back for ever', async () => {
  const { now, shown, answer, sent } = open('a');
  for (let at = 0; at < 20 && shown()[0] === undefined; at++) {
    act(() => now().change((told) => told));
    await answer(-1, 'A');
  }
  expect(shown()).toEqual(['A', undefined, undefined]);
  expect(sent.length).toBeLessThan(10);
});

test('a change stays with what was in view when it began, and what came since then is asked for again', async () => {
  const { now, shown, answer, show, sent } = open('a');
  const edit = (told: ServiceSuccess<Told>) => ({ ...told, text: `${told.text} changed` });
  const { change: changeFirst } = now();
  await answer(-1, 'A');
  act(() => changeFirst(edit));
  expect(shown()).toEqual(['A changed', undefined, undefined]);

  const { change: changeA } = now();
  show('b');
  act(() => now().change(edit)); // a report that still shows the answer before
  expect(shown()).toEqual([undefined, 'A changed changed', 'loading']);
  await answer(-1, 'B');
  const before = sent.length;
  act(() => changeA(edit));
  expect(shown()).toEqual(['B', 'A changed changed changed', undefined]);
  expect(sent).toHaveLength(before + 1);
});

test('handed a first answer, it asks for nothing until somebody wishes it', async () => {
  const send = vi.fn(async (): Promise<ServiceResult<Told>> => ({ success: true, text: 'newer' }));
  const first = { success: true, text: 'first' } as const;
  const { result, rerender } = renderHook(({ key }) => useRequest(key, send, first), {
    initialProps: { key: 'a' },
    wrapper: StrictMode,
  });
  expect(result.current.data).toBe(first);
  await act(() => result.current.reload());
  expect(result.current.data?.text).toBe('newer');
  await act(async () => rerender({ key: 'b' }));
  expect(send).toHaveBeenCalledTimes(2);
});

test('a component that is gone has its request aborted', () => {
  const { sent, unmount } = open('a');
  unmount();
  expect(sent.at(-1)!.signal.aborted).toBe(true);
});

test('what failed is sent again once the connection is back, and nothing else is', async () => {
  const { sent, answer, shown } = open('a');
  await answer(-1, { success: false });
  act(() => void window.dispatchEvent(new Event('online')));
  await answer(-1, 'A');
  act(() => void window.dispatchEvent(new Event('online')));
  expect(shown()).toEqual(['A', undefined, undefined]);
  expect(sent).toHaveLength(3);
});

test('a request that breaks is a failure like any other', async () => {
  const complain = vi.spyOn(console, 'error').mockImplementation(() => {});
  const broken = new TypeError("Cannot read properties of undefined (reading 'map')");
  const { result } = renderHook(() => useRequest('a', () => Promise.reject(broken)));
  await vi.waitFor(() => expect(result.current.failure).toBe(NO_ANSWER));
  expect(complain).toHaveBeenCalledExactlyOnceWith(expect.any(String), broken);
});
