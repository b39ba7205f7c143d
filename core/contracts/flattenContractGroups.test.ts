/*
 * Runs mixed contracts through `clientGroups` and then `flattenContractGroups`, and checks the
 * order of the rows and which of them carry names.
 */
import { expect, test } from 'vitest';
import { sampleContract } from '#testing/samples/contract.ts';
import { clientGroups } from './clientGroups.ts';
import { flattenContractGroups } from './flattenContractGroups.ts';

const KESTREL = { client_id: 'k', client_name: 'Kestrel', client_color: '#123456' };
const TRAILS = { ...KESTREL, project_id: 'p2', project_name: 'Trails', project_acronym: 'TRA' };

test('contracts stand by client and project, each of which is named once', () => {
  // The input is out of order on purpose of the check: Trails comes first here, yet Shop goes
  // before it in the rows. Contracts 1 and 5 share a project and keep their order.
  const groups = clientGroups(
    [
      { id: 1, ...TRAILS },
      { id: 2, client_id: null },
      { id: 3, ...KESTREL, project_id: 'p1', project_name: 'Shop' },
      { id: 4, ...KESTREL },
      { id: 5, ...TRAILS },
      { id: 6, client_id: 'b', client_name: 'Birch', project_id: 'p3' },
      { id: 7, ...KESTREL },
    ].map(sampleContract),
  );
  expect(groups.map(({ id, name, color }) => [id, name, color])).toEqual([
    ['__none__', '(No client)', null],
    ['b', 'Birch', null],
    ['k', 'Kestrel', '#123456'],
  ]);
  // A name that isn't shown comes out as false. Birch has no contract of its own, so its name
  // stands on a project's row.
  expect(
    flattenContractGroups(groups).map(({ id, client, project, showClient, showProject }) => [
      id,
      showClient && client.name,
      showProject && (project?.acronym ?? project?.name),
    ]),
  ).toEqual([
    ['client-__none__-2', '(No client)', false],
    ['project-p3-6', 'Birch', '(No project)'],
    ['client-k-4', 'Kestrel', false],
    ['client-k-7', false, false],
    ['project-p1-3', false, 'Shop'],
    ['project-p2-1', false, 'TRA'],
    ['project-p2-5', false, false],
  ]);
});
