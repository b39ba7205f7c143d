/*
 * Runs loadWorkspace against a real store and the real services, with only fetch and the switch
 * for the bundle replaced. Each test sets what the server answers, loads, and then compares the
 * store and the number of GET requests. The answers and the switch are shared by the whole file,
 * so they are set back before each test, and a new session is started.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { Changelog } from '#core/records/changelog.ts';
import { loadClients } from '#core/services/clients.ts';
import { startSession } from '#core/session/session.ts';
import { createAppStore } from '#core/store/createAppStore.ts';
import { sampleClient } from '#testing/samples/client.ts';
import { sampleUserData } from '#testing/samples/person.ts';
import { loadWorkspace } from './loadWorkspace.ts';

/**
 * Vitest lifts vi.mock above the imports, so the value its factory reads has to be hoisted too. It
 * is an object so that a test can change it later.
 */
const isBundled = vi.hoisted(() => ({ value: false }));
// The rest of the module stays real, so the bundle is still asked for through the stubbed fetch
// and is counted like other requests.
vi.mock('#core/services/bootstrap.ts', async (original) => ({
  ...(await original<object>()),
  bootstrapEnabled: () => isBundled.value,
}));

/**
 * Sent out of order on purpose. By status and then by name they become c4 (active, empty name), c3
 * (active, a), c1 (active, b) and c2 (lead).
 */
const clients = [
  { id: 'c1', name: 'b', status: 'active' },
  { id: 'c2', name: 'a', status: 'lead' },
  { id: 'c3', name: 'a', status: 'active' },
  { id: 'c4', name: '', status: 'active' },
];
const news = { entries: [{ id: 1, version: '2026.03.05' }], has_unseen: true, is_admin: false };
/** What the server answers to each request; a missing one is refused. */
const ANSWERS: Readonly<Record<string, object>> = {
  'load-clients': { clients },
  'load-only-projects': { projects: [{ id: 'p1' }] },
  'load-users': {
    users: [
      { id: 17, name: '', user_role: 'user' },
      { id: 18, name: 'Ines', user_role: 'user' },
    ],
  },
  'status-list': { statuses: [{ value: 'open' }] },
  support_task: { tickets: [{ id: 't1' }] },
  'company-settings': { allowedFeatures: ['crm'], companySettings: { crm_enabled: true } },
  changelog: news,
  'new-chats/unread-counts': { total_unread_messages: 4, unread_notification_exist: true },
};
/**
 * The same answers under the names of the sections. The unread counts are not among them and keep
 * their own request.
 */
const BUNDLE = {
  clients: ANSWERS['load-clients'],
  projects: ANSWERS['load-only-projects'],
  users: ANSWERS['load-users'],
  status_list: ANSWERS['status-list'],
  support_task: ANSWERS.support_task,
  company_settings: ANSWERS['company-settings'],
  changelog: news,
};

let answers: Readonly<Record<string, object | undefined>>;
const server = vi.fn<typeof fetch>(async (url) => {
  const answer = answers[requestOf(url)];
  return answer ? Response.json({ success: true, ...answer }) : Response.json({ message: 'No' }, { status: 500 });
});
/**
 * Takes what follows /api/ up to the query, so one key answers a request whatever its parameters
 * are.
 */
const requestOf = (url: unknown) => /\/api\/([^?]*)/.exec(String(url))?.[1] ?? '';
const asked = () => server.mock.calls.filter(([, init]) => init?.method === 'GET');

beforeEach(() => {
  answers = ANSWERS;
  isBundled.value = false;
  server.mockClear();
  vi.stubGlobal('fetch', server);
  startSession(sampleUserData({ access_token: 'token' }));
  for (const method of ['error', 'warn', 'group', 'log', 'debug'] as const) vi.spyOn(console, method).mockReturnValue();
});

/**
 * Compared with toMatchObject: fields left out here are ignored, but a list must have the same
 * length and order.
 */
const LOADED = {
  clients: ['c4', 'c3', 'c1', 'c2'].map((id) => ({ id })),
  projects: [{ id: 'p1' }],
  company_users: [{ name: 'Anonymous17' }, { name: 'Ines' }],
  statusLists: [{ value: 'open' }],
  myTickets: [{ id: 't1' }],
  allowedFeatures: ['crm'],
  companySettings: { crm_enabled: true },
  unreadNumMessages: 4,
  unreadNotificationExist: true,
};

// Seven sections and the unread counts make 8 requests. The bundle and the counts make 2. A bundle
// that is refused comes on top of the 8, which makes 9.
test.each([
  { way: 'one by one', bundle: undefined, requests: 8 },
  { way: 'with one request', bundle: BUNDLE, requests: 2 },
  { way: 'one by one when that request fails', bundle: undefined, isOn: true, requests: 9 },
])('loads the workspace $way', async ({ bundle, isOn, requests }) => {
  isBundled.value = isOn ?? bundle !== undefined;
  answers = { ...ANSWERS, bootstrap: bundle };
  const store = createAppStore();
  const showNews = vi.fn<(news: Changelog) => void>();
  await loadWorkspace(store, showNews);
  // Waits because loadWorkspace doesn't await the unread counts, which may reach the store after
  // it has resolved.
  await vi.waitFor(() => expect(store.now()).toMatchObject(LOADED));
  await vi.waitFor(() => expect(showNews.mock.calls).toMatchObject([[news]]));
  expect(asked()).toHaveLength(requests);

  // The first screens need no request of their own, and see the order of the server.
  expect(await loadClients()).toMatchObject({ clients });
  // The count hasn't grown, so the clients came from what was kept, whether a request of their own
  // or the bundle had filled it.
  expect(asked()).toHaveLength(requests);
});

test('a section that fails stays as it is, and can be asked for again', async () => {
  answers = { ...ANSWERS, 'load-clients': undefined };
  const store = createAppStore({ clients: [sampleClient({ id: 'c0' })] });
  const missing = await loadWorkspace(store, () => {});
  expect(store.now()).toMatchObject({ ...LOADED, clients: [{ id: 'c0' }] });
  answers = ANSWERS;
  server.mockClear();
  // Here missing is ['clients']. The section is asked for with force, as the kept failure would
  // come back otherwise, and the unread counts are not asked for again: one request in all.
  expect(await loadWorkspace(store, () => {}, missing)).toEqual([]);
  expect(store.now()).toMatchObject(LOADED);
  expect(asked()).toHaveLength(1);
});

test.each([false, true])('nobody gets what somebody before them asked for (with one request: %s)', async (isOn) => {
  isBundled.value = isOn;
  answers = { ...ANSWERS, bootstrap: BUNDLE };
  const store = createAppStore();
  const start = store.now();
  const showNews = vi.fn();
  const loading = loadWorkspace(store, showNews);
  // Counted before the other person signs in, so that falling back from the bundle to single
  // requests would show as additional ones.
  const sent = asked().length;
  startSession(sampleUserData({ user_id: 2, access_token: 'other' }));
  await loading;
  await new Promise((done) => setTimeout(done)); // every answer is there at once
  expect(asked()).toHaveLength(sent);
  // The very same state object: not even an equal value may be written for the next person.
  expect(store.now()).toBe(start);
  expect(showNews).not.toHaveBeenCalled();
});
