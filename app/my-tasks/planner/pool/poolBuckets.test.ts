import { beforeEach, expect, test, vi } from 'vitest';
import type { Task, TaskUser } from '#core/records/task.ts';
import { sampleCommitment } from '#testing/samples/commitment.ts';
import { ME } from '#testing/samples/person.ts';
import { sampleBlocker, sampleStatus, sampleTask, sampleTaskUser } from '#testing/samples/task.ts';
import { type Buckets, poolBuckets, type PoolSources } from './poolBuckets.ts';

const today = '2026-11-12'; // a Thursday
beforeEach(() => vi.setSystemTime(new Date(`${today}T10:00:00Z`))); // the same day nearly everywhere

const sources: PoolSources = {
  today,
  me: ME,
  tasks: [],
  taskUsers: [],
  waitingTasks: [],
  taskBlockers: {},
  commitments: [],
  plan: {},
  statuses: [sampleStatus({ value: 'qa', bucket: 'review' }), sampleStatus({ value: 'live', bucket: 'done' })],
  projectIds: [],
  reviewCycle: undefined,
};

const filled = (buckets: Buckets) => Object.fromEntries(Object.entries(buckets).filter(([, ids]) => ids.length > 0));

/** What happened last to a task that nothing else brings to attention. */
const touched = '2026-11-01 10:00:00';

test.each<[string, Partial<Task>, Partial<TaskUser> | undefined, Partial<PoolSources>, string | undefined]>([
  ['an old task', {}, {}, {}, 'backlog'],
  ['assigned to nobody', {}, undefined, {}, 'backlog'],
  ['assigned to somebody else', {}, { company_user_id: 7 }, {}, undefined],
  ['planned for today', {}, {}, { plan: { [today]: [{ id: 'a1' }] } }, undefined],
  ['planned for a day that passed', {}, { next_work_day: '2026-11-11' }, {}, 'slipped'],
  ['the same, and past its due date', { due_date: '2026-11-10' }, { next_work_day: '2026-11-11' }, {}, 'slipped'],
  [
    'the same, blocked by the person',
    {},
    { next_work_day: '2026-11-11' },
    { taskBlockers: { a1: sampleBlocker() } },
    'waiting',
  ],
  ['the same, and somebody waits', {}, { next_work_day: '2026-11-11' }, { waitingTasks: [sampleTask()] }, 'slipped'],
  ['to go on with tomorrow', {}, { next_work_day: '2026-11-13' }, {}, undefined],
  ['saved for later', {}, { later_at: touched }, {}, undefined],
  ['snoozed until tomorrow', {}, { snooze_until: '2026-11-13' }, {}, undefined],
  ['snoozed until today', {}, { snooze_until: today }, {}, 'backlog'],
  ['not today', {}, { today_dismissed_on: today }, {}, undefined],
  ['due yesterday, in the evening', { due_date: '2026-11-11 23:59:59' }, {}, {}, 'pastdue'],
  ['due today', { due_date: `${today} 00:00:00`, priority: 'urgent' }, {}, {}, 'urgent'],
  ['in review, and urgent', { status: 'qa', priority: 'urgent' }, {}, {}, 'review'],
  ['critical', { priority: 'high' }, {}, {}, 'priority'],
  ['somebody waits', { priority: 'high' }, {}, { waitingTasks: [sampleTask()] }, 'waiting'],
  ['new by its priority', { priority: 'new' }, {}, {}, 'new'],
  ['written less than four days ago', { created_at: '2026-11-08 10:00:01' }, {}, {}, 'new'],
  ['written four days ago', { created_at: '2026-11-08 10:00:00' }, {}, {}, 'backlog'],
  ['untouched for 45 days', { updated_at: '2026-09-28 10:00:00' }, {}, {}, 'stale'],
  ['untouched for 44 days, in the slice of the day', { updated_at: '2026-09-28 10:00:01' }, {}, {}, 'reviewpool'],
  ["finished by the company's own workflow", { status: 'live' }, {}, {}, undefined],
  ['on hold', { status: 'hold' }, {}, {}, undefined],
  ['of another project', {}, {}, { projectIds: ['p2'] }, undefined],
])('pool: %s', (_, fields, own, more, bucket) => {
  const tasks = [sampleTask({ updated_at: touched, ...fields })];
  const taskUsers = own ? [sampleTaskUser(own)] : [];
  expect(filled(poolBuckets({ ...sources, tasks, taskUsers, ...more }))).toEqual(bucket ? { [bucket]: ['a1'] } : {});
});

test('commitments that slipped, are past due or stand open, and tasks that others have', () => {
  const commitments = [
    sampleCommitment({ id: 1 }),
    sampleCommitment({ id: 2, due_date: '2026-11-11' }),
    sampleCommitment({ id: 3, due_date: '2026-11-11' }),
    sampleCommitment({ id: 4 }),
  ];
  const plan = { '2026-11-10': [{ id: 'commitment_3' }], '2026-11-13': [{ id: 'commitment_4' }, { id: 'b2' }] };
  const waitingTasks = [sampleTask({ id: 'b1' }), sampleTask({ id: 'b2' })];
  expect(filled(poolBuckets({ ...sources, commitments, plan, waitingTasks }))).toEqual({
    slipped: ['commitment_3'],
    pastdue: ['commitment_2'],
    waiting: ['b1'],
    commitments: ['commitment_1'],
  });
});

test('what is urgent stands in the order in which it was written', () => {
  const written = ['', '2026-10-02 09:00:00', '2026-10-01 09:00:00'];
  const tasks = written.map((created_at, at) => sampleTask({ id: `a${at}`, priority: 'urgent', created_at }));
  expect(poolBuckets({ ...sources, tasks }).urgent).toEqual(['a2', 'a1', 'a0']);
});
