import { USUAL_KEYS } from '#core/lib/integrations.ts';
import type { Days } from '../../daysFrom.ts';
import { AGENCY, clientId, projectId, taskId, who } from '../../demoIds.ts';
import type { ProjectRecords, ProjectResourceRow, ProjectRow } from './projectRecords.ts';

const { mara, priya, lena, theo, ivo, sam, tomas, june } = who;

const MEMBERS: readonly (readonly [project: number, members: readonly number[]])[] = [
  [1, [mara, priya, theo, tomas, sam, june]],
  [2, [mara, priya, theo, tomas]],
  [3, [mara, priya, ivo]],
  [4, [mara, priya, theo, june]],
  [5, [lena]],
];

const TAGS: readonly (readonly [project: number, titles: readonly string[]])[] = [
  [1, ['Frontend', 'Map', 'Content']],
  [2, ['Shop', 'Bug']],
  [4, ['Design']],
];

export function demoProjects(days: Days): ProjectRecords {
  const project = (
    n: number,
    acronym: string,
    name: string,
    client: number | null,
    fields: Partial<ProjectRow> = {},
  ): ProjectRow => ({
    id: projectId(n),
    name,
    acronym,
    url: null,
    color: null,
    status: 'open',
    description: null,
    client_id: client ? clientId(client) : null,
    owner_company_id: AGENCY,
    default_client_rate: null,
    default_task_owner: mara,
    due_at: null,
    estimate: null,
    status_list: '',
    inbound_email: `${acronym.toLowerCase()}-tasks@in.northlight.example`,
    created_at: days.at(-200),
    deleted_at: null,
    ...fields,
  });

  const resource = (id: number, name: string, fields: Partial<ProjectResourceRow>): ProjectResourceRow => ({
    id,
    project_id: projectId(1),
    name,
    filename: null,
    file_path: null,
    url: null,
    label: null,
    type: 'link',
    body: null,
    description: null,
    instructions: null,
    preview: null,
    resource_type: 'project_resource',
    sort_order: id - 1,
    is_featured: true,
    created_at: days.at(-120 + id),
    ...fields,
  });
  const file = (id: number, name: string, type: string, fields: Partial<ProjectResourceRow> = {}) => {
    const path = `demo/${name}`;
    return resource(id, name, { filename: path, file_path: path, type, resource_type: 'file', ...fields });
  };

  return {
    projects: [
      project(1, 'KES', 'Trail finder', 1, {
        url: 'https://trails.kestrel.example',
        color: '#2E7D5B',
        description:
          '<p>A map of 640 trails that finds the right one for today: by length, climb, weather and how to get there.</p>' +
          '<ul><li>Public beta with the map rebuilt</li><li>Offline copies for the phone</li></ul>',
        due_at: days.day(45),
        estimate: '320 hours',
      }),
      project(2, 'BIR', 'Shop care', 2, {
        description: '<p>Updates, prices and small repairs of the shop, week by week.</p>',
        status_list: 'open,in-progress,need-info,hold,reopened,turned-in,completed,closed',
        created_at: days.at(-240),
      }),
      project(3, 'ALD', 'Newsletter', 4, { status: 'closed', created_at: days.at(-480) }),
      project(4, 'NOR', 'Studio website', null, { url: 'https://northlight.example', default_task_owner: priya }),
      project(5, 'SUP', 'Support', null, { default_task_owner: lena, created_at: days.at(-900) }),
      // Nobody and nothing in it yet.
      project(6, 'FEN', 'Online booking', 5, { default_task_owner: null, created_at: days.at(-1) }),
    ],
    projectUsers: MEMBERS.flatMap(([n, members]) => members.map((id) => ({ project: projectId(n), id }))).map(
      ({ project: project_id, id: company_user_id }, index) => ({
        id: index + 1,
        project_id,
        company_user_id,
        default_user_rate: null,
      }),
    ),
    tags: TAGS.flatMap(([n, titles]) => titles.map((title, order) => ({ title, project_id: projectId(n), order }))).map(
      (tag, index) => ({ id: index + 1, ...tag }),
    ),
    projectResources: [
      resource(1, 'Staging site', { label: 'Staging site', url: 'https://staging.trails.kestrel.example' }),
      resource(2, 'Words we use', {
        label: 'Words we use',
        type: 'note',
        body: '<p>A <strong>trail</strong> is marked and kept. Everything else is a <strong>path</strong>.</p>',
        is_featured: false,
      }),
      file(3, 'trail-map-brief.pdf', 'application/pdf', { description: 'Agreed with Kestrel before the rebuild.' }),
      file(4, 'pin-colours.png', 'image/png'),
      file(5, 'launch-checklist.md', 'text/markdown'),
      resource(6, 'Registrar', {
        project_id: projectId(4),
        label: 'Registrar',
        url: 'https://registrar.northlight.example',
      }),
      resource(7, 'Typefaces', {
        project_id: projectId(4),
        label: 'Typefaces',
        url: 'https://type.northlight.example',
      }),
      resource(8, 'Shop admin', {
        project_id: projectId(2),
        label: 'Shop admin',
        url: 'https://shop.birch.example/admin',
      }),
      resource(9, 'Mailing tool', {
        project_id: projectId(3),
        label: 'Mailing tool',
        url: 'https://letters.alder.example',
      }),
    ],
    integrations: [
      {
        id: 1,
        project_id: projectId(1),
        name: 'Report a trail',
        type: 'form',
        is_active: true,
        api_key: 'demo-integration-key',
        field_mappings: { ...USUAL_KEYS, custom_fields: [] },
        settings: { force_new_priority: false, priority_prefix: '', auto_assign_to: '', add_integration_tag: true },
      },
    ],
    integrationLog: [
      {
        id: 1,
        integration_id: 1,
        status: 'failed',
        action: 'task_rejected',
        created_at: days.at(-4, '18:20'),
        error_message: 'The key "subject" is missing.',
        request_data: '{"subject":"","message":"The sign at the ferry pier points the wrong way."}',
        task_id: null,
      },
      {
        id: 2,
        integration_id: 1,
        status: 'success',
        action: 'task_created',
        created_at: days.at(-2, '07:45'),
        error_message: null,
        task_id: taskId(31),
      },
    ],
  };
}
