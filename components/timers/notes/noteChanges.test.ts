import { expect, test } from 'vitest';
import { noteChanges } from './noteChanges.ts';

const projects = [
  { id: 'p1', name: 'Shop', acronym: 'SHO', client_name: null },
  { id: 'p2', name: 'Trails', acronym: 'TRA', client_name: null },
];
const timer = { notes: 'Call Sam today', project_id: 'p1', task_id: 't1' };

test.each([
  [timer.notes, {}],
  ['Call Sam', { notes: 'Call Sam' }],
  ['Call Sam :XYZ now', { notes: 'Call Sam :XYZ now' }],
  ['Call Sam :SHO now', { notes: 'Call Sam now', project_id: 'p1', client_id: null, task_id: 't1' }],
  ['Call Sam :TRA now', { notes: 'Call Sam now', project_id: 'p2', client_id: null, task_id: null }],
])('the note "%s" changes %j', (note, changes) => {
  expect(noteChanges(timer, note, projects)).toEqual(changes);
});

test('a code that the note had before moves nothing', () => {
  const committed = { ...timer, notes: 'scope:TRA done' };
  expect(noteChanges(committed, 'scope:TRA done, and more', projects)).toEqual({ notes: 'scope:TRA done, and more' });
});
