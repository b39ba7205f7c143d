import { expect, test } from 'vitest';
import type { CompanyUser } from '#core/records/person.ts';
import { messageAt } from '#testing/samples/chatPanel.ts';
import { MY_COMPANY_ID, sampleCompanyUser, sampleUserData } from '#testing/samples/person.ts';
import type { ChatRoom } from '../chatRoom.ts';
import { invoiceRooms } from './invoiceRooms.ts';
import { isOwnRoom } from './isOwnRoom.ts';
import { type ProjectChatFacts, projectRooms } from './projectRooms.ts';
import { taskCandidates } from './taskCandidates.ts';
import { type TaskChatFacts, taskRooms } from './taskRooms.ts';
import { viewerOf } from './viewer.ts';
import { withClosedRooms } from './withClosedRooms.ts';

const [OWNER, CLIENT, STUDIO, PAYER] = [MY_COMPANY_ID, 201, 301, 401];
const person = (id: number, company_id: number, user_role: CompanyUser['user_role'] = 'user') =>
  sampleCompanyUser({ id, company_id, user_role });
const colleague = person(2, OWNER);
const clerk = person(3, CLIENT);
const guest = person(4, OWNER, 'guest_user');
const freelancer = person(5, STUDIO);
const boss = person(6, OWNER, 'admin');

/** One message in each room, numbered in the order of their times. */
const messagesOf = (...rooms: readonly (number | string)[]) =>
  new Map(rooms.map((room, at) => [String(room), [messageAt(at)]]));
const written = (rooms: readonly ChatRoom[]) =>
  rooms.map(
    ({ roomType, name, users, messages }) =>
      `${roomType} ${name} [${users.map(({ id }) => id).join()}]: ${messages.map(({ id }) => id).join()}`,
  );

const member = { companyId: OWNER, companyName: 'Northlight', isGuest: false };
const taskOfClient: TaskChatFacts = {
  viewer: member,
  project: {
    owner_company_id: OWNER,
    client_company_id: CLIENT,
    owner_company_name: 'Northlight',
    client_name: 'Kestrel',
  },
  members: [colleague, clerk],
  projectMembers: [],
  linkedPeople: [],
  accessibleRooms: [],
  messages: messagesOf(CLIENT, OWNER, 0),
};
const asGuest = viewerOf(sampleUserData({ role: 'guest_user' }), []);

test.each<[string, Partial<TaskChatFacts>, string[]]>([
  ['a member', {}, ['101 Northlight [2]: m1,m2', '201 Kestrel [3]: m0,m2']],
  [
    'somebody of another company',
    { viewer: { companyId: STUDIO, companyName: 'Studio', isGuest: false }, members: [colleague, freelancer, clerk] },
    ['301 Studio [5]: m2', '101 Northlight [2]: m1,m2', '201 Kestrel [3]: m0,m2'],
  ],
  [
    'somebody of the client',
    { viewer: { companyId: CLIENT, companyName: 'Kestrel Ltd', isGuest: false } },
    ['201 Kestrel Ltd [3]: m0,m2', '101 Northlight [2]: m1,m2'],
  ],
  ['a guest', { viewer: asGuest, members: [colleague, guest] }, ['201 Kestrel [4]: m0,m2']],
  [
    'a guest before anybody wrote to the client',
    { viewer: asGuest, messages: messagesOf(OWNER) },
    ['201 Kestrel [3]: '],
  ],
  ['a guest whom the server grants no room', { viewer: asGuest, accessibleRooms: [OWNER] }, []],
  [
    'a member where nobody from the client takes part',
    { members: [colleague], messages: new Map() },
    ['101 Northlight [2]: '],
  ],
  [
    'a client without a company',
    { project: {}, members: [guest], messages: messagesOf('client') },
    ['101 Northlight []: ', 'client Client [4]: m0'],
  ],
  [
    "the support team, on somebody's ticket, with what an agent wrote",
    {
      project: { owner_company_id: OWNER, owner_company_name: 'Northlight' },
      members: [colleague, clerk],
      messages: messagesOf(OWNER, -1, 999999),
      ticketCreatorId: '9',
      accessibleRooms: [OWNER, -1],
    },
    ['101 Northlight [2]: m0', 'ticket Ticket []: m1', '999999 AI []: m2'],
  ],
  [
    'a member who may not read tickets',
    { members: [], messages: new Map(), ticketCreatorId: null, accessibleRooms: [OWNER] },
    ['101 Northlight []: '],
  ],
])('a task: %s', (_, facts, expected) => {
  expect(written(taskRooms({ ...taskOfClient, ...facts }))).toEqual(expected);
});

const projectOfClient: ProjectChatFacts = {
  viewer: member,
  project: { owner_company_id: OWNER, client_company_id: CLIENT, client_name: 'Kestrel', billing_chain: [] },
  members: [colleague, guest],
  outsideAdmins: [boss],
  linkedPeople: [freelancer],
  messages: messagesOf(CLIENT, OWNER, 0),
};
test.each<[string, Partial<ProjectChatFacts>, string[]]>([
  ['a member', {}, ['101 Northlight [2,6]: m1,m2', '201 Kestrel [4]: m0']],
  ['a guest', { viewer: asGuest }, ['201 Kestrel [4]: m0']],
  [
    'a guest before anybody wrote to the client',
    { viewer: asGuest, messages: messagesOf(OWNER, 0) },
    ['201 Kestrel [4]: '],
  ],
  [
    'a project that another company pays',
    {
      members: [colleague],
      messages: messagesOf(PAYER),
      project: {
        ...projectOfClient.project,
        billing_chain: [
          { room_type: OWNER, company_id: OWNER, name: 'Northlight' },
          { room_type: PAYER, company_id: PAYER, name: 'Payer' },
        ],
      },
    },
    ['101 Northlight [2,6]: ', '401 Payer [2,6]: m0'],
  ],
])('a project: %s', (_, facts, expected) => {
  expect(written(projectRooms({ ...projectOfClient, ...facts }))).toEqual(expected);
});

test.each([
  [['0'], ['0 Northlight [2]: m0']],
  [
    ['0', '1'],
    ['0 Northlight [2]: m0', '1 Kestrel []: m1'],
  ],
])('an invoice with messages in %j', (rooms, expected) => {
  const facts = { companyName: 'Northlight', clientName: 'Kestrel', team: [colleague], messages: messagesOf(...rooms) };
  expect(written(invoiceRooms(facts))).toEqual(expected);
});

test("the room of an invoice that has the number of the company is still its client's", () => {
  const facts = { companyName: 'Northlight', clientName: 'Kestrel', team: [], messages: messagesOf(0, 1) };
  const rooms = invoiceRooms(facts);
  const own = rooms.filter((room) => isOwnRoom(room, rooms, { companyId: 1, isGuest: false }));
  expect(written(own)).toEqual(['0 Northlight []: m0']);
});

test('what was not sent to a room that is closed by now has a room of its own', () => {
  const left = { ...messageAt(1), delivery: 'not sent' } as const;
  const messages = new Map([...messagesOf(OWNER), [String(CLIENT), [messageAt(0), left]]]);
  const rooms = projectRooms({ ...projectOfClient, project: {}, members: [], messages });
  expect(written(withClosedRooms(rooms, messages))).toEqual(['101 Northlight [6]: m0', '201 Not sent []: m1']);
  expect(withClosedRooms(rooms, messagesOf(OWNER, CLIENT))).toBe(rooms);
});

test('who is on the task is offered first for a mention, each once', () => {
  const candidates = taskCandidates({
    members: [colleague],
    projectMembers: [boss, colleague],
    linkedPeople: [freelancer],
    colleagues: [
      guest,
      colleague,
      person(7, OWNER, 'admin'),
      person(8, OWNER),
      sampleCompanyUser({ id: 9, status: 'inactive' }),
    ],
  });
  expect(candidates.map(({ id, _mentionRank }) => [id, _mentionRank])).toEqual([
    [2, 0],
    [6, 1],
    [5, 2],
    [4, 5],
    [7, 3],
    [8, 4],
  ]);
});
