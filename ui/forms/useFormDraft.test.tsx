import { act, renderHook, waitFor } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { clearPersonalState } from '#core/session/personalState.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import type { FormPart } from './formChanges.ts';
import { findFormDraft, useFormDraft } from './useFormDraft.ts';

interface Visit {
  readonly title: string;
  readonly notes: string;
  readonly client: number;
  readonly project: number;
}

const STORED: Visit = { title: 'Visit', notes: '', client: 1, project: 10 };
const PARTS: readonly FormPart<Visit>[] = [
  { label: 'Title', fields: ['title'] },
  { label: 'Notes', fields: ['notes'] },
  { label: 'Project', fields: ['client', 'project'] },
];

const open = (stored = STORED, id = 7, isNew = false) => {
  const { result, unmount, rerender } = renderHook(
    (now) => useFormDraft('Edit Visit', now, { of: id, parts: PARTS, isNew }),
    { initialProps: stored },
  );
  return {
    form: () => result.current[0],
    change: (changes: Partial<Visit>) => act(() => result.current[1](changes)),
    draft: () => result.current[2],
    follow(present: Visit, tries?: readonly Partial<Visit>[]) {
      act(() => result.current[3](present, tries));
      rerender(present);
    },
    crash: unmount,
  };
};
const texts = () => [...unsentTexts.now().values()].map(({ text }) => text);

afterEach(() => act(async () => clearPersonalState()));

test('what was typed is there again for the same record, until it is saved or begun anew', async () => {
  const first = open();
  first.change({ title: 'Visit to Oslo' });
  first.change({ notes: 'Boots' });
  const second = open(); // while the first has it
  second.change({ notes: 'Tent' });
  expect(texts()).toEqual(['Edit Visit: Visit to Oslo, Boots', 'Edit Visit: Tent']);
  second.draft().forget();
  second.crash();
  first.crash();

  const other = open(STORED, 71);
  const later = open();
  await waitFor(() => expect(later.form()).toEqual({ ...STORED, title: 'Visit to Oslo', notes: 'Boots' }));
  expect([later.draft().isBack, other.draft().isBack]).toEqual([true, false]);
  act(() => later.draft().beginAnew());
  expect([later.form(), texts()]).toEqual([STORED, []]);
});

test('of something new all comes back, though it begins with another project by now', async () => {
  const first = open(STORED, 8, true);
  first.change({ project: 11 });
  first.crash();
  const later = open({ ...STORED, client: 2, project: 20 }, 8, true);
  await waitFor(() => expect(later.form()).toEqual({ ...STORED, project: 11 }));
  expect(later.draft()).toMatchObject({ isBack: true, outdated: [] });
});

test('of a form that was sent as it began, the next opening knows what had no answer, unless it begins anew', async () => {
  const first = open();
  act(() => first.draft().sent.set('Visit'));
  first.crash();
  const later = open();
  await waitFor(() => expect(later.draft().sent.now()).toBe('Visit'));
  later.change({ title: 'Visit to Oslo' });
  later.change({ title: 'Visit' });
  expect([later.draft().isBack, later.draft().sent.now()]).toEqual([false, 'Visit']);
  act(() => later.draft().sent.set(undefined));
  expect(texts()).toEqual([]);

  later.change({ title: 'Visit to Oslo' });
  act(() => later.draft().sent.set('Visit to Oslo'));
  act(() => later.draft().beginAnew());
  expect(later.draft().sent.now()).toBeUndefined();
});

test('what has been changed elsewhere since is shown, and the typed words are offered', async () => {
  const first = open();
  first.change({ title: 'Visit to Oslo', notes: 'Boots', project: 11 });
  first.crash();

  const stored = { title: 'Visit to Oslo', notes: 'Bring the map', client: 2, project: 20 }; // the title arrived
  const later = open(stored);
  await waitFor(() =>
    expect(later.draft().outdated).toMatchObject([{ label: 'Notes', words: 'Boots' }, { label: 'Project' }]),
  );
  expect(later.form()).toEqual(stored);
  act(() => later.draft().outdated[1]!.use());
  expect(later.form()).toEqual({ ...stored, client: 1, project: 11 });
  later.crash();

  const last = open(stored);
  await waitFor(() => expect(last.draft().outdated).toMatchObject([{ label: 'Notes', words: 'Boots' }]));
  expect(last.form()).toEqual({ ...stored, client: 1, project: 11 });
});

test('an open form follows its record; what was put back after a try without an answer stays so', () => {
  const { form, change, draft, follow } = open();
  change({ title: 'Visit to Oslo', notes: 'Boots' });
  const tried = { title: 'Visit to Oslo', notes: 'Boots' };
  change({ title: 'Visit' });
  follow({ ...STORED, ...tried, project: 20 }, [tried]); // it has arrived
  expect(form()).toEqual({ ...STORED, notes: 'Boots', project: 20 });
  expect(draft().outdated).toEqual([]);
});

test('typed words are found for their record once no open form has them', async () => {
  const form = open();
  form.change({ title: 'Visit to Oslo' });
  expect(await findFormDraft('Edit Visit', [71, 7])).toBeUndefined();
  form.crash();
  await waitFor(async () => expect(await findFormDraft('Edit Visit', [71, 7])).toBe(7));
});
