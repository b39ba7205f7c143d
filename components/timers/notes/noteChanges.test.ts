import { expect, test } from 'vitest';
import { noteChanges } from './noteChanges.ts';

const projects = [
  { id: 'p1', name: 'Shop', acronym: 'SHO', client_name: null },
  { id: 'p2', name: 'Trails', acronym: 'TRA', client_name: null },
  { id: 'p3', name: 'Design', acronym: 'DE', client_name: '3M' },
];
const timer = { notes: 'Call Sam today', project_id: 'p1', task_id: 't1' };

const moved = { project_id: 'p2', client_id: null, task_id: null };

test.each([
  [timer.notes, {}],
  ['Call Sam', { notes: 'Call Sam' }],
  ['Call Sam :XYZ now', { notes: 'Call Sam :XYZ now' }],
  ['Call Sam :SHO now', { notes: 'Call Sam now', project_id: 'p1', client_id: null, task_id: 't1' }],
  ['Call Sam :TRA now', { notes: 'Call Sam now', ...moved }],
  [':tr Call Sam', { notes: 'Call Sam', ...moved }],
  ['Nice :D thanks :tra now', { notes: 'Nice :D thanks now', ...moved }],
  ['See http://host:3 port', { notes: 'See http://host:3 port' }],
  ['At 10:30 in scope:TRA now', { notes: 'At 10:30 in scope:TRA now' }],
])('the note "%s" changes %j', (note, changes) => {
  expect(noteChanges(timer, note, projects)).toEqual(changes);
});

test.each([
  ['the note had before', { ...timer, notes: 'Add :tra map' }, undefined],
  ["a commit's message brings", timer, 'Add :tra map'],
])('a code that %s moves nothing', (_, before, added) => {
  const note = 'Add :tra map, and more';
  expect(noteChanges(before, note, projects, added)).toEqual({ notes: note });
});

test('a single letter is a code where it is the whole acronym', () => {
  const [shop] = projects;
  expect(noteChanges(timer, 'Nice :D thanks', [{ ...shop!, acronym: 'D' }])).toMatchObject({ notes: 'Nice thanks' });
});
