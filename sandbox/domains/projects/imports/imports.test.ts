/*
 * Sends imports to a running sandbox server and compares both its answers and the records it
 * keeps. The tests share the variable that holds the server, but each gets a fresh one, which is
 * closed afterwards. They cover rows that become projects, rows that are refused, tasks sent after
 * their projects, and the upload of an Asana file.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { clientId, projectId } from '../../../demoIds.ts';
import { listen } from '../../../listen.ts';
import { signIn } from '../../../signIn.ts';
import { type Sandbox, startSandbox } from '../../../startSandbox.ts';

let server: Sandbox;
beforeEach(async () => void (server = await startSandbox()));
afterEach(() => server.close());

it('makes a project of each row, and a client and its contract once however many rows and imports name them', async () => {
  const { records } = server;
  // Listening starts before the import, so that no event of it is missed.
  const heard = await listen(server, 4);
  const mara = await signIn(server, 1);
  // The first row names a client that exists and gives the project a rate. The other two name one
  // new client, once with a blank in front, and its rate once as a number and once as text. An
  // empty project_rate counts as none, hence a single project contract.
  const rows = [
    { client_id: clientId(1), client_name: 'Kestrel Outdoors', project_name: 'Winter', project_rate: '95.5' },
    { client_name: ' Gull Ferries', project_name: 'Site', client_rate: 80, client_url: 'gull.example' },
    { client_name: 'Gull Ferries', project_name: 'Site', client_rate: '80', project_rate: '' },
  ];
  expect(await mara('POST projects/import', { rows })).toMatchObject({
    totals: { projects: 3, clients_created: 1, client_contracts: 1, project_contracts: 1 },
  });
  // Projects are made again even under the same names, 3 + 2 = 5 in all, while the client and its
  // contract are found and reused.
  expect(await mara('POST projects/import', { rows: rows.slice(1) })).toMatchObject({
    totals: { projects: 2, clients_created: 0, client_contracts: 0, project_contracts: 0 },
  });
  const ownLinks = records.projectUsers.slice(-5);
  expect(ownLinks.map(({ company_user_id }) => company_user_id)).toEqual(Array(5).fill(1001));
  // Filtering rather than finding makes a second client of that name fail the test, since the
  // arrays must be equally long.
  const gull = records.clients.filter(({ name }) => name === 'Gull Ferries');
  expect(gull).toMatchObject([{ url: 'https://gull.example', default_client_rate: 80 }]);
  const made = records.projects.slice(-5);
  expect(made.map(({ client_id }) => client_id)).toEqual([clientId(1), ...Array(4).fill(gull[0]!.id)]);
  expect(records.contracts.slice(-2)).toMatchObject([
    { client_id: gull[0]!.id, type: 'hourly', is_default: true, rates: [{ rate: 80 }] },
    { project_id: made[0]!.id, rates: [{ rate: 95.5 }] },
  ]);
  // Events arrive on their own time, after the answers, so this waits for them. Their order counts
  // too: the client comes before the projects.
  await expect
    .poll(() => heard.map((event) => event.item_type))
    .toEqual(['NEW_CLIENT', ...Array<string>(5).fill('NEW_PROJECT')]);
  // The record holds a rate of 80, but the event heard here carries null in its place.
  expect(JSON.parse(String(heard[0]!.value))).toMatchObject({ name: 'Gull Ferries', default_client_rate: null });
});

// Each case gives the user, the fields that spoil the second row, and the message. The client_id
// 'gone' is short enough for the row reader, so that refusal comes from a later step and must
// still leave nothing behind.
it.each([
  [1, { project_rate: '$80' }, 'Row 2: project_rate must be a number of 0 or more. Nothing was imported.'],
  [1, { client_city: 'x'.repeat(1e6) }, 'Row 2: client_city is longer than 255 characters. Nothing was imported.'],
  [1, { client_url: 'javascript:alert(1)' }, 'Row 2: client_url is no web address. Nothing was imported.'],
  [1, { client_name: ' ' }, 'Row 2: the client is missing. Nothing was imported.'],
  [1, { client_id: 'gone' }, 'Row 2: there is no such client any more. Nothing was imported.'],
  [4, { client_rate: 80 }, 'Row 2: only owners set rates, so leave those columns out. Nothing was imported.'],
])('refuses all rows for one that it cannot take: user %i, %j', async (user, fields, message) => {
  const before = server.records.projects.length;
  // The first row is good by itself and would make the client 'Gull', so finding no such client
  // proves that it wasn't kept either.
  const right = { client_name: 'Gull', project_name: 'Site' };
  const answer = await (await signIn(server, user))('POST projects/import', { rows: [right, { ...right, ...fields }] });
  expect(answer).toMatchObject({ http: 422, message });
  expect([server.records.projects.length, server.records.clients.some(({ name }) => name === 'Gull')]).toEqual([
    before,
    false,
  ]);
});

it('puts tasks into the projects of their file, also into those that somebody has renamed', async () => {
  const mara = await signIn(server, 1);
  // The file calls the project 'Shop' of 'Bolts', and source_name keeps that pair as JSON while
  // client and project get other names here.
  const rows = [{ client_name: 'Gull', project_name: 'New name', source_name: JSON.stringify(['Bolts', 'Shop']) }];
  const { project_id_map } = await mara('POST projects/import', { rows });
  // The first task finds its project by the names in the file, the second by its present name,
  // without a client. 'constructor' is a property that every plain object inherits, so a careless
  // lookup in the map would find something. The last has a matching project name but another
  // client, and is skipped as well.
  const tasks = [
    {
      title: 'Pin <b>colours',
      source_client_name: 'Bolts',
      source_project_name: 'Shop',
      status: 'In Progress',
      priority: 'Urgent',
      due_date: 'Mar 11, 2024',
      assignee_emails: 'Theo <USER4@demo.test>, nobody@x.test',
      detail: '=HYPERLINK("x")\n<img src=x onerror=alert(1)>',
    },
    { title: 'Print', source_client_name: null, source_project_name: 'New name', status: 'Done' },
    { title: 'Lost', source_client_name: 'Bolts', source_project_name: 'constructor' },
    { title: "Another client's", source_client_name: 'Nuts', source_project_name: 'New name' },
  ];
  expect(await mara('POST projects/import-tasks', { tasks, project_id_map })).toMatchObject({
    totals: { tasks_created: 2, skipped_no_project_match: 2 },
  });
  const [first, second] = server.records.tasks.slice(-2);
  // The title stays plain text, tags included, whereas the detail becomes HTML: its own markup is
  // escaped and its line break turns into <br>.
  expect(first).toMatchObject({
    project_id: server.records.projects.at(-1)!.id,
    title: 'Pin <b>colours',
    status: 'in-progress',
    priority: 'urgent',
    due_date: '2024-03-11 00:00:00',
    detail: '<p>=HYPERLINK(&quot;x&quot;)<br>&lt;img src=x onerror=alert(1)&gt;</p>',
  });
  expect(second).toMatchObject({ title: 'Print', status: 'completed' });
  const people = server.records.taskUsers.filter(({ task_id }) => task_id === first!.id);
  expect(people).toMatchObject([{ company_user_id: 1004 }, { company_user_id: 1001, role: 'owner' }]);
});

it('takes an export of Asana into a project, and no other file', async () => {
  const mara = await signIn(server, 1);
  // The upload below calls fetch itself, so it needs a token of its own to send.
  const { access_token } = await mara('POST login', { email: 'user1@demo.test', password: 'demo-Pass1' });
  const upload = async (content: string) => {
    const body = new FormData();
    body.append('file', new File([content], 'tasks.json'));
    // No content type is set: fetch derives it from the FormData, with the boundary that separates
    // the parts.
    const headers = { authorization: `Bearer ${String(access_token)}` };
    const response = await fetch(`${server.url}/api/upload-asana-json/${projectId(1)}`, {
      method: 'POST',
      headers,
      body,
    });
    return (await response.json()) as object;
  };
  expect(await upload('{"data":[{"gid":"7","name":"Pin colours"}]}')).toMatchObject({
    success: true,
    message: expect.stringMatching(/^1 task imported into /),
  });
  expect(server.records.tasks.at(-1)).toMatchObject({ title: 'Pin colours', project_id: projectId(1) });
  // An empty list is valid JSON but holds no task, and is answered with a refusal.
  expect(await upload('[]')).toMatchObject({ success: false, message: 'This is no export of tasks from Asana.' });
});
