/*
 * Checks what undoneStep answers for taking back a step, given the task before it, what it
 * changed, and the task and its people now. One table covers fields, with nobody on the task; the
 * other covers people and their marks, with no changed field. In both, what others have done since
 * is to stay, so the answer can hold less than the step did.
 */
import { expect, test } from 'vitest';
import { sampleTag, sampleTask, sampleTaskUser } from '#testing/samples/task.ts';
import type { Task, TaskUser } from '../records/task.ts';
import type { TaskEdit } from './taskEdits.ts';
import { undoneStep } from './undoneStep.ts';

const before = sampleTask({
  status: 'completed',
  priority: 'low',
  owner: 7,
  project_id: 'p1',
  project_contract_id: 3,
  tags: [sampleTag({ id: 9 })],
  worker_fixed_payout: 540,
  worker_payout_approved: true,
  changed_status_at: '2026-03-01 09:00:00',
});
/**
 * Expected along with each status that goes back: the task regains the time of its former status,
 * too.
 */
const { changed_status_at } = before;
/**
 * An owner's reopening ends the approval as well. Undoing it brings the approval back only while
 * the payout is the same: with 5400 since, the status goes back alone.
 */
const reopened = { status: 'open', worker_payout_approved: false };
/**
 * Contract and tags as they are sent once the task is in p1 again; tags go as ids, though the
 * record holds whole tags.
 */
const placed = { project_contract_id: 3, tags: [9] };
/**
 * What a move leaves behind: no contract and no tags. Where a colleague has brought the task back
 * and given it contract 4, nothing is to be sent.
 */
const moved = { project_id: 'p2', project_contract_id: null, tags: [] };
const dearer = { worker_fixed_payout: 5400 };

/** What the step made of the task, what others have made of it since, and what is sent to undo the step. */
const FIELDS: readonly [step: string, changed: TaskEdit, since: TaskEdit, sent: object, before?: Partial<Task>][] = [
  ['a priority', { priority: 'high' }, { status: 'closed' }, { priority: 'low' }],
  ['a priority that a colleague has changed, too', { priority: 'high' }, { priority: 'hold' }, {}],
  ['a priority that it had', { priority: 'low' }, {}, {}],
  ['an owner where there was none', { owner: 8 }, {}, { owner: null }, { owner: null }],
  ['a contract', { project_contract_id: null }, {}, { project_contract_id: 3 }],
  ['a status', { status: 'closed' }, {}, { status: 'completed', changed_status_at }],
  [
    'a listing',
    { status: 'hold' },
    {},
    { status: 'available', changed_status_at, force_available: true },
    { status: 'available' },
  ],
  ['a reopening by an owner', reopened, {}, { status: 'completed', changed_status_at, worker_payout_approved: true }],
  ['a reopening, with another payout since', reopened, dearer, { status: 'completed', changed_status_at }],
  [
    'another payout',
    { ...dearer, worker_payout_approved: false },
    {},
    { worker_fixed_payout: 540, worker_payout_approved: true },
  ],
  [
    'another payout of a task that was reopened since',
    { ...dearer, worker_payout_approved: false },
    { status: 'open' },
    { worker_fixed_payout: 540 },
  ],
  [
    'a reopening by a member',
    { status: 'open' },
    { worker_payout_approved: false },
    { status: 'completed', changed_status_at },
  ],
  ['a move', { project_id: 'p2' }, moved, { project_id: 'p1', ...placed }],
  ['a move, and the next one by a colleague', { project_id: 'p2' }, { ...moved, project_id: 'p3' }, {}],
  [
    'a move of its task, which is back',
    { project_id: 'p2' },
    { ...moved, project_id: 'p1' },
    placed,
    { parent_task_id: 'a' },
  ],
  ['a move that is half undone', { project_id: 'p2' }, { ...moved, project_id: 'p1' }, placed],
  ['a move that a colleague has undone', { project_id: 'p2' }, { project_id: 'p1', project_contract_id: 4 }, {}],
  ['a move of its task, which stays', { project_id: 'p2' }, moved, {}, { parent_task_id: 'a' }],
];

test.each(FIELDS)('undoes %s', (_, changed, since, sent, fields) => {
  // The optional last column replaces fields of the common task, such as an owner of null.
  const task = { ...before, ...fields };
  const step = { before: task, changed, peopleBefore: [], peopleAfter: [] };
  // The present task is laid in layers, the later one winning: a priority goes from "low" to
  // "high" by the step and to "hold" by a colleague. That is no longer what the step left, so no
  // field is expected. `toEqual` passes over undefined fields but not over null, so clearing an
  // owner must be said outright.
  expect(undoneStep(step, { task: { ...task, ...changed, ...since }, people: [] }).fields).toEqual(sent);
});

type Rows = readonly Partial<TaskUser>[];
const MONDAY = '2026-03-02';
const TODAY = '2026-03-04';
const planned = { id: 1, next_work_day: MONDAY };
/**
 * Person 7 is the one whom `rows` puts on each row by default.
 */
const mark = (value: string | null) => ({ personId: 7, mark: 'next_work_day', value });

/**
 * Row ids tell a person who stayed from one who left and came back: id 2 is a new row, without the
 * old marks. Its empty day may take Monday again, but a day planned on it since stays. On the same
 * row, Monday returns only while the day is still the one that the step set.
 */
const PEOPLE: readonly [step: string, before: Rows, after: Rows, now: Rows, undone: object][] = [
  ['who was put on it leaves', [], [{ id: 1 }], [{ id: 1 }], { leaving: [7] }],
  ['who has left since stays away', [], [{ id: 1 }], [], {}],
  ['who was taken off comes back, with the own day', [planned], [], [], { joining: [7], marks: [mark(MONDAY)] }],
  ['who is back already gets the own day', [planned], [], [{ id: 2 }], { marks: [mark(MONDAY)] }],
  ['who is back and has planned anew keeps that', [planned], [], [{ id: 2, next_work_day: TODAY }], {}],
  [
    'an owner who was taken off works on it again',
    [{ id: 1 }],
    [{ id: 1, role: 'owner' }],
    [{ id: 1, role: 'owner' }],
    { joining: [7] },
  ],
  [
    'a former owner gets the own day',
    [{ ...planned, role: 'owner' }],
    [],
    [{ id: 2, role: 'owner' }],
    { marks: [mark(MONDAY)] },
  ],
  [
    'a day is the former one',
    [planned],
    [{ id: 1, next_work_day: TODAY }],
    [{ id: 1, next_work_day: TODAY }],
    { marks: [mark(MONDAY)] },
  ],
  ['a day that was changed since stays', [planned], [{ id: 1, next_work_day: TODAY }], [{ id: 1 }], {}],
];

const rows = (people: Rows) => people.map((row) => sampleTaskUser({ company_user_id: 7, ...row }));

test.each(PEOPLE)('%s', (_, peopleBefore, peopleAfter, now, undone) => {
  const step = { before, changed: {}, peopleBefore: rows(peopleBefore), peopleAfter: rows(peopleAfter) };
  // Each case names only what is to be undone; the rest must be empty, so an unexpected joining,
  // leaving or mark fails the test, too.
  const expected = { fields: {}, joining: [], leaving: [], marks: [], ...undone };
  expect(undoneStep(step, { task: before, people: rows(now) })).toEqual(expected);
});
