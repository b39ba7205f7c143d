/*
 * Hands single events to routeEvent and compares the store, and often the notice, with what should
 * come of them. Most cases are rows of one table that start from the same small store; the tests
 * after it cover what needs a state of its own, several events in a row or a look at the cache of
 * clients. The person is always user 1 with membership 1001, and the events come either from that
 * person or from user 2 with membership 1002.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { sampleContract } from '#testing/samples/contract.ts';
import { sampleUserData } from '#testing/samples/person.ts';
import { sampleProject } from '#testing/samples/project.ts';
import { sampleSupportTicket } from '#testing/samples/supportTicket.ts';
import { sampleTask, sampleTaskUser } from '#testing/samples/task.ts';
import { Requests } from '../api/Requests.ts';
import type { Contract } from '../records/contract.ts';
import type { Project } from '../records/project.ts';
import type { TaskUser } from '../records/task.ts';
import { loadClients, seedClientsCache } from '../services/clients.ts';
import { createAppStore, type AppStore } from '../store/createAppStore.ts';
import type { ListedTask } from '../store/state.ts';
import type { ChatEvent } from './events.ts';
import { routeEvent } from './routeEvent.ts';

const me = { userId: 1, companyUserId: 1001 };
const other = { user: { user_id: 2, id: 2 }, user_id: 2, company_user_id: 1002 };
/**
 * The nested ids are text here while `me` has numbers, so these rows also prove that ids are
 * compared across types.
 */
const mine = { user: { user_id: '1', id: '1' }, user_id: 1, company_user_id: 1001 };

const task = (id: string, fields: Partial<ListedTask> = {}) =>
  sampleTask({ id, title: id, project_id: 'p', ...fields });
const project = (id: string, fields: Partial<Project> = {}) => sampleProject({ id, ...fields });
/**
 * The row's id equals the membership, which lets a test tell by id whose row it is.
 */
const taskUser = (task_id: string, company_user_id: number, fields: Partial<TaskUser> = {}) =>
  sampleTaskUser({ id: company_user_id, task_id, company_user_id, ...fields });
/**
 * Client 'c' and id 9 fit the projects in the setup, so a case names only what differs.
 */
const contract = (fields: Partial<Contract>) => sampleContract({ id: 9, client_id: 'c', ...fields });

let store: AppStore;
beforeEach(() => {
  // The clock stands still at 5000, so the times that handlers write can be compared exactly. Only
  // Date is faked; timeouts and promises work as usual.
  vi.useFakeTimers({ now: 5000, toFake: ['Date'] });
  // Task t1 has one unread message and belongs to somebody else's list of work, while t2 is owned
  // by membership 1001, which matters when a task user is removed. The projects differ in how they
  // relate to client 'c': the first is simply its project, the second excludes contract 9, and the
  // third belongs to 'd' but is paid for by 'c'. The third lists contract 9 as excluded too, and
  // the table still expects it to get that contract.
  store = createAppStore({
    userData: sampleUserData(),
    tasks: [task('t1', { num_unread_messages: 1 }), task('t2', { owner: 1001 })],
    myTickets: [sampleSupportTicket()],
    taskUsers: [taskUser('t1', 1002), taskUser('t2', 1002)],
    selectedProject: project('p'),
    projects: [
      project('p', { client_id: 'c' }),
      project('excluded', { client_id: 'c', excluded_contracts: [9] }),
      project('paid by c', { client_id: 'd', billable_client_id: 'c', excluded_contracts: [9] }),
    ],
  });
});

/**
 * Compares ids alone, but also the order and the number of rows.
 */
const rows = (...ids: (string | number)[]) => ids.map((id) => expect.objectContaining({ id }));
/**
 * Many events carry their record as JSON text inside a field, such as new_task or updated_task; a
 * contract comes as an object.
 */
const json = JSON.stringify;

// A row holds the type, the event's other fields, the part of the state to expect, and the notice
// if there is one. Lists must have the expected length, so {} stands for a row that has to be
// there but is not looked at. In the first task message no unread row comes along, so t1 goes from
// 1 to 2 while newMessage says 0; in the second the text '3' becomes the task's count and '4' the
// total. The last two types have no handler: 'constructor' is a name that plain objects inherit,
// so a careless lookup would find a function.
test.each<[string, Omit<ChatEvent, 'item_type'>, object, string?]>([
  ['timelog', { users_list: ['1'], value: json({ id: 7 }) }, { timers: [{ id: 7 }] }],
  ['timelog', { users_list: [2], value: json({ id: 7 }) }, { timers: [] }],

  [
    'TASK_MESSAGE',
    {
      ...other,
      task_id: 't1',
      roomType: '1',
      type: 'system',
      sender: 'Bob',
      message: '<b>Hi</b>',
      users_to_notify: { a: 1 },
    },
    {
      tasks: [{ num_unread_messages: 2 }, {}],
      myTickets: [{ unread_message_count: 1 }],
      unreadNotificationExist: true,
      newMessage: { task_id: 't1', num_unread_messages: 0, is_system: true, _receivedAt: 5000 },
    },
    'New Task Message | Bob: Hi',
  ],
  [
    'TASK_MESSAGE',
    {
      ...other,
      task_id: 't1',
      total_unread_messages_list: {
        0: { company_user_id: 1002, total_unread_messages: 9 },
        2: {
          company_user_id: '1001',
          total_unread_messages: '4',
          task_num_unread_messages: '3',
          task_has_quiet_unread: true,
        },
      },
    },
    {
      tasks: [{ num_unread_messages: 3, has_quiet_unread: true }, {}],
      unreadNumMessages: 4,
      newMessage: { num_unread_messages: 3 },
    },
  ],
  [
    'TASK_MESSAGE',
    { ...mine, task_id: 't1', roomType: 1, users_to_notify: [1] },
    { tasks: [{ num_unread_messages: 1 }, {}], unreadNotificationExist: false, newMessage: { task_id: 't1' } },
  ],
  [
    'PROJECT_MESSAGE',
    { ...other, project_id: 'p', title: 'Site', sender: 'Bob', message: 'Hi [#12:Map], a < b', users_to_notify: [1] },
    { projects: [{ num_unread_messages: 1 }, {}, {}], unreadNotificationExist: true, newMessage: { project_id: 'p' } },
    'Site | Bob: Hi Map, a < b',
  ],
  [
    'INVOICE_MESSAGE',
    { invoice_id: '1001', sender: 'Bob', message: 'Paid', users_list: [1], users_to_notify: [1] },
    { newMessage: { invoice_id: '1001' } },
    'Invoice Message from Bob | Paid',
  ],
  ['INVOICE_MESSAGE', { users_list: [2], users_to_notify: [1] }, { newMessage: undefined }],
  [
    'DIRECT_CHAT_MESSAGE',
    { chat_id: 3, sender: 'Bob', message: { message: '<p>Hi</p>' }, users_list: [1], users_to_notify: [1] },
    { newDirectChatMessage: { chat_id: 3, receivedAt: 5000 }, unreadNotificationExist: true },
    'Message from Bob | Hi',
  ],
  [
    'DIRECT_CHAT_MESSAGE', // a file without words
    { chat_id: 3, sender: 'Bob', message: null, users_list: [1], users_to_notify: [1] },
    { newDirectChatMessage: { chat_id: 3 } },
    'Message from Bob | ',
  ],
  ['TASK_MESSAGE_DELETED', { message_id: 'm' }, { deletedMessage: { message_id: 'm', _receivedAt: 5000 } }],
  [
    'DIRECT_CHAT_MESSAGE_DELETED',
    { message_id: 'm', users_list: [1] },
    { deletedDirectChatMessage: { message_id: 'm' } },
  ],
  ['READ_MESSAGE', { users_list: [1], total_unread_messages: 6 }, { unreadNumMessages: 6 }],
  ['READ_RECEIPT', { ...other, chat_id: 3 }, { newReadReceipt: { chat_id: 3, receivedAt: 5000 } }],
  ['READ_RECEIPT', { ...mine, chat_id: 3 }, { newReadReceipt: undefined }],

  [
    'ASSIGNED_TASK',
    { task_id: 't1', title: 'Logo', message: 'Yours "now"', createdAt: 'today', users_to_notify: [1] },
    { notifications: [{ id: 't1', task_title: 'Logo', created_at: 'today', unread: true, timestamp: 5000 }] },
    'Logo | "Yours \\"now\\""',
  ],
  ['UNASSIGNED_TASK', { task_id: 't1', message: 'Gone' }, { notifications: [{ id: 't1' }] }],
  ['TASK_CLOSED', { title: 'Logo', message: 'Closed', users_to_notify: [1] }, { notifications: [] }, 'Logo | "Closed"'],
  ['TASK_CLOSED', { title: 'Logo', users_to_notify: [1] }, {}],
  [
    'VAULT_ACCESS_REQUEST',
    { title: 'Vault', message: 'Let me in', users_list: [1], users_to_notify: [1] },
    { newVaultRequest: { timestamp: 5000 } },
    'Vault | Let me in',
  ],
  [
    'VAULT_ACCESS_REQUEST',
    { title: 'Vault', message: 'Let me in', users_to_notify: [1] },
    { newVaultRequest: undefined },
  ],

  [
    'NEW_TASK',
    { ...other, task_id: 't3', new_task: json(task('t3', { status: 'new' })), users_list: [1] },
    {
      tasks: [{ id: 't3', status: 'open', deleted_at: null }, { id: 't1' }, { id: 't2' }],
      notifications: [{ id: 't3' }],
      newTask: { taskId: 't3' },
    },
  ],
  [
    'NEW_TASK',
    { ...mine, task_id: 't3', new_task: json(task('t3', { project_id: 'x' })), users_list: [1] },
    { tasks: rows('t1', 't2'), notifications: [], newTask: undefined },
  ],
  ['NEW_TASK', { task_id: 't1', new_task: json(task('t1', { title: 'late' })) }, { tasks: [{ title: 't1' }, {}] }],
  [
    'UPDATE_TASK',
    { ...other, users_list: [1], updated_task: json({ id: 't1', title: 'New' }) },
    {
      tasks: [{ id: 't1', title: 'New', num_unread_messages: 1 }, { title: 't2' }],
      lastSocketTaskUpdate: { taskId: 't1', timestamp: 5000 },
    },
  ],
  [
    'UPDATE_TASK',
    { ...other, users_list: [1], updated_task: json({ id: 't1' }), action: 'taken_back' },
    { tasks: [{ title: 't2' }], lastSocketTaskUpdate: { taskId: 't1', timestamp: 5000 } },
  ],
  [
    'UPDATE_TASK',
    { ...mine, users_list: [1], updated_task: json({ id: 't1', title: 'New' }) },
    { tasks: [{ title: 't1' }, {}] },
  ],
  [
    'TASK_USER',
    { task_id: 't1', company_user_id: 1002, task_user: json({ id: 1002, parked_at: 'today' }) },
    { taskUsers: [{ task_id: 't1', parked_at: 'today' }, { task_id: 't2' }] },
  ],
  [
    'TASK_USER',
    { task_id: 't1', company_user_id: 1003, task_user: json(taskUser('t1', 1003)) },
    { taskUsers: rows(1003, 1002, 1002), newTask: undefined },
  ],
  [
    'TASK_USER',
    { task_id: 't4', company_user_id: 1001, task_user: json(taskUser('t4', 1001)) },
    { newTask: { taskId: 't4' } },
  ],
  [
    'DELETE_TASK_USER',
    { users_list: [1], task_user: json(taskUser('t1', 1002, { user: { id: 1 } })) },
    { taskUsers: [{ task_id: 't2' }], tasks: rows('t2') },
  ],
  [
    'DELETE_TASK_USER', // whoever owns the task keeps it
    { users_list: [1], task_user: json(taskUser('t2', 1002, { user: { id: 1 } })) },
    { taskUsers: [{ task_id: 't1' }], tasks: rows('t1', 't2') },
  ],

  ['NEW_CLIENT', { value: json({ id: 'c1' }) }, { clients: rows('c1') }],
  ['UPDATE_CLIENT', { value: json({ id: 'c1' }) }, { clients: rows('c1') }],
  [
    'UPDATE_CLIENT', // its projects show its name
    { value: json({ id: 'c', name: 'Kestrel' }) },
    { projects: [{ client_name: 'Kestrel' }, { client_name: 'Kestrel' }, { id: 'paid by c' }] },
  ],
  ['NEW_PROJECT', { value: json({ id: 'new' }) }, { projects: rows('new', 'p', 'excluded', 'paid by c') }],
  ['COMPANY_USER', { value: json({ id: 5 }) }, { company_users: rows(5) }],
  [
    'CONTRACT_USAGE_UPDATED',
    { contract_id: 9, hours_used: 3, amount_used: 200 },
    { contractUsage: { 9: { hours_used: 3, amount_used: 200 } } },
  ],
  [
    'CONTRACT_UPDATED',
    { contract: contract({}) },
    {
      projects: [{ active_contracts: rows(9) }, { active_contracts: [] }, { active_contracts: rows(9) }],
      changedContract: { contract: { id: 9 }, isDeleted: false },
    },
  ],
  [
    'CONTRACT_UPDATED',
    { contract: contract({ project_id: 'excluded' }) },
    { projects: [{ active_contracts: [] }, { active_contracts: rows(9) }, { active_contracts: [] }] },
  ],
  ['THREAD', { users_to_notify: [1], message: 'x' }, {}],
  ['constructor', { users_to_notify: [1], message: 'x' }, {}],
])('%s %j', (item_type, event, expected, notice) => {
  const raised = routeEvent(store, { item_type, ...event }, me);
  // Fields that a row does not name are not checked, so an empty object expects nothing of the
  // state and leaves the notice as the point of the case.
  expect(store.now()).toMatchObject(expected);
  // Without a notice this is undefined, just like a fourth column that is left out, so such a row
  // demands that nobody is told. The closed task without a message is one: eventNotice returns
  // nothing when there is no text.
  expect(raised && `${raised.title} | ${raised.body}`).toBe(notice);
});

// The cache is filled with an empty list first. If the event did not clear it, loadClients would
// answer from there and the request would not be made.
test.each(['NEW_CLIENT', 'UPDATE_CLIENT'])(
  'after %s no page takes the list of clients from before',
  async (item_type) => {
    seedClientsCache({ success: true, clients: [] });
    const ask = vi.spyOn(Requests.prototype, 'get').mockResolvedValue({ success: true });
    routeEvent(store, { item_type, value: json({ id: 'c1' }) }, me);
    await loadClients();
    expect(ask).toHaveBeenCalledOnce();
  },
);

// The table shows that removing the person's row takes t1 out of the list. Here the same kind of
// event leaves it, because its status is 'available'.
test('whoever gives an offered task back still has it on offer', () => {
  store.setItem('tasks', [task('t1', { status: 'available' })]);
  routeEvent(
    store,
    { item_type: 'DELETE_TASK_USER', users_list: [1], task_user: json(taskUser('t1', 1001, { user: { id: 1 } })) },
    me,
  );
  expect(store.now().tasks).toEqual(rows('t1'));
});

// Contract 9 is put on all three projects by hand. The first and the third lose it; the second
// excludes it, does not count as working under it, and so keeps the row it was given.
test('a deleted contract leaves every project that worked under it', () => {
  store.setItemFn('projects', (projects) => projects.map((row) => ({ ...row, active_contracts: [contract({})] })));
  routeEvent(store, { item_type: 'CONTRACT_UPDATED', action: 'deleted', contract: contract({}) }, me);
  expect(store.now().projects.map((row) => row.active_contracts.length)).toEqual([0, 1, 0]);
});

// All three tasks have the same title, so the title alone cannot tell which one the server means.
test('the server’s new task takes the place of the one shown before its answer', () => {
  const unconfirmed = (id: string) => task(id, { title: 'Call', _optimistic: true });
  store.setItem('tasks', [unconfirmed('a'), unconfirmed('b'), unconfirmed('local')]);
  const arrive = (id: string) =>
    routeEvent(store, { item_type: 'NEW_TASK', new_task: json(task(id, { title: 'Call' })) }, me);
  // The id goes before the title: 'b' is confirmed in its place, and 'a', which comes earlier with
  // the same title, is left waiting.
  arrive('b');
  expect(store.now().tasks.map(({ id, _optimistic }) => [id, _optimistic])).toEqual([
    ['a', true],
    ['b', undefined],
    ['local', true],
  ]);
  // A repeated event must neither add a row nor use up another task of that title.
  arrive('b');
  arrive('a');
  // No row has this id, so the one still unconfirmed under the same title, 'local', gives up its
  // place.
  arrive('named by the server');
  expect(store.now().tasks.map(({ id }) => id)).toEqual(['a', 'b', 'named by the server']);
});

test('what the person changes of a task in another window or on another machine shows here, too', () => {
  // The same event from the person is ignored in the table, where the focus is not changed.
  // Without the focus, the change is taken to come from elsewhere and is applied.
  vi.spyOn(document, 'hasFocus').mockReturnValue(false);
  const updated_task = json({ id: 't1', title: 'New' });
  routeEvent(store, { ...mine, item_type: 'UPDATE_TASK', users_list: [1], updated_task }, me);
  expect(store.now().tasks[0]).toMatchObject({ title: 'New' });
});

// A row of activity has the task's id as its own, so a second event for t1 must not add another
// one beside it.
test('two events for one task leave one row of activity', () => {
  const assigned = { item_type: 'ASSIGNED_TASK', task_id: 't1' };
  routeEvent(store, assigned, me);
  routeEvent(store, assigned, me);
  expect(store.now().notifications).toHaveLength(1);
});
