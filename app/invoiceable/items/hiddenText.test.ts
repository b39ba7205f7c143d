import { expect, it } from 'vitest';
import type { InvoiceableFilter } from '#core/services/timerLists.ts';
import { hiddenText } from './hiddenText.ts';

const PROJECTS = [{ id: 'map', client_id: 'kestrel' }];
const ENTRY = { project_id: 'map', date: '2026-08-05' };

it.each<[InvoiceableFilter, boolean]>([
  [{}, false],
  [{ start: '2026-08-05', end: '2026-08-05' }, false],
  [{ start: '2026-07-01', end: '2026-07-31' }, true],
  [{ start: '2026-08-06' }, true],
  [{ client: ['kestrel'], project: ['map'] }, false],
  [{ client: ['birch'] }, true],
  [{ client: ['birch'], not_client: true }, false],
  [{ project: ['0'], user: ['0'] }, false],
  [{ project: ['map'], not_project: true }, true],
  [{ user: [7] }, true],
  [{ user: [7], not_user: true }, false],
])('finds out of %j whether the list lacks an entry: %s', (filter, expected) => {
  expect(hiddenText([ENTRY], filter, PROJECTS)).toBe(expected ? " Hidden by the list's filter." : '');
});

it('counts those that the list lacks', () => {
  const later = { ...ENTRY, date: '2026-09-01' };
  expect(hiddenText([ENTRY, later], { end: '2026-08-31' }, PROJECTS)).toBe(" The list's filter hides 1 of them.");
  expect(hiddenText([later], undefined, PROJECTS)).toBe('');
});
