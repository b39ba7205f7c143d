/*
 * Runs the resources pane inside a real project provider with the services mocked, and follows an
 * entry from a click to the request and back to the screen. The sample project is built to catch
 * mix-ups: a file and a link have the same id, and one file record has the type 'link'. Besides
 * the order after a move, the tests cover refusals, two people editing a note, and a link whose
 * creation got no answer.
 */
import { screen, waitFor } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { resourcesOf } from '#core/projects/resources.ts';
import {
  createProjectResource,
  updateProjectFileMeta,
  updateProjectResource,
} from '#core/services/projectResources.ts';
import { loadProjectDetails, loadProjectTasks } from '#core/services/projects.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleProject, sampleResource } from '#testing/samples/project.ts';
import { sampleProjectTasks } from '#testing/samples/projectTasks.ts';
import { OpenProjectProvider } from '../OpenProjectProvider.tsx';
import { movedPlaces } from './movedPlaces.ts';
import { ResourcesPane } from './ResourcesPane.tsx';

vi.mock('#core/services/projects.ts', () => ({ loadProjectTasks: vi.fn(), loadProjectDetails: vi.fn() }));
vi.mock('#core/services/projectResources.ts', () => ({
  createProjectResource: vi.fn(),
  updateProjectFileMeta: vi.fn(),
  updateProjectResource: vi.fn(),
}));

const link = { type: 'link', resource_type: 'project_resource', url: 'https://a.test/' } as const;
// The link and the first file have the same number.
const project = sampleProject({
  files: [
    sampleResource({ id: 1, name: 'brief.pdf', sort_order: 0, is_featured: true }),
    sampleResource({ id: 2, name: 'Site', type: 'link', sort_order: 2 }),
  ],
  resources: [sampleResource({ ...link, id: 1, label: 'Staging', sort_order: 1 })],
});
const refused = { success: false, message: 'Read only today.' } as const;

beforeEach(() => {
  // Forgets the recorded calls but not the answers set by earlier tests, so a test has to set
  // those it relies on.
  vi.clearAllMocks();
  vi.mocked(loadProjectTasks).mockResolvedValue({ success: true, ...sampleProjectTasks(), project });
});

async function open() {
  const app = renderInApp(
    <OpenProjectProvider projectId={project.id} onClose={() => {}}>
      <ResourcesPane />
    </OpenProjectProvider>,
  );
  // The project arrives asynchronously; the rows can't be clicked before this.
  await screen.findByText('brief.pdf');
  return app;
}

// The order at the start is file 1, link 1, file 2. From 0 to 2 all three get new places, while
// from 2 to 1 only link 1 and file 2 change places and file 1 is left out.
test.each([
  [0, 2, ['project_resource 1 to 0', 'file 2 to 1', 'file 1 to 2']],
  [2, 1, ['project_resource 1 to 2', 'file 2 to 1']],
])('an entry that goes from place %i to %i takes along only those in between, itself last', (from, to, places) => {
  const moved = movedPlaces(resourcesOf(project), from, to);
  expect(moved.map(({ entry, said }) => `${entry.resource_type} ${entry.id} to ${said.sort_order}`)).toEqual(places);
});

test('the kind of a record, not its type, decides what is changed; a refusal is told and taken back alone', async () => {
  vi.mocked(updateProjectFileMeta).mockResolvedValue({ success: true });
  vi.mocked(updateProjectResource).mockResolvedValue(refused);
  const { user } = await open();
  await user.click(screen.getByRole('button', { name: 'Feature in header: Staging' }));
  await screen.findByText('Read only today.');
  // `getByRole` throws if nothing matches, so this line checks that the star of the refused entry
  // is off again.
  screen.getByRole('button', { name: 'Feature in header: Staging' });
  await user.click(screen.getByRole('button', { name: 'Feature in header: Site' }));
  await screen.findByRole('button', { name: 'Unfeature (hide from header): Site' });
  expect(updateProjectFileMeta).toHaveBeenCalledWith(2, { is_featured: true });
  // Exactly one call, the one for 'Staging': featuring 'Site' must not have come here, although
  // its type is 'link'.
  expect(updateProjectResource).toHaveBeenCalledExactlyOnceWith(1, { is_featured: true });

  await user.click(screen.getByRole('button', { name: 'Rename: Site' }));
  // Typing goes on after the present name, so 'Site' becomes 'Site map'.
  await user.type(await screen.findByLabelText('Display name'), ' map{Enter}');
  await screen.findByText('Site map');
  expect(updateProjectFileMeta).toHaveBeenLastCalledWith(2, { name: 'Site map' });
});

test('a note is not saved over what a colleague has made of it, and only what was changed is sent', async () => {
  const note = sampleResource({ id: 5, type: 'note', resource_type: 'project_resource', label: 'Keys', body: 'One' });
  const withNote = (fields: Partial<typeof note>) => ({ ...project, resources: [{ ...note, ...fields }] });
  vi.mocked(loadProjectTasks).mockResolvedValue({ success: true, ...sampleProjectTasks(), project: withNote({}) });
  // The colleague's version differs in title and body. The person changes just the title, so only
  // there do two versions stand against each other.
  vi.mocked(loadProjectDetails).mockResolvedValue({
    success: true,
    project: withNote({ label: 'All keys', body: 'Two' }),
    project_users: [],
    linked_company_users: [],
  });
  // Answers with the fields that were sent laid over the colleague's title, so the new title can
  // appear in the list only if it was sent.
  vi.mocked(updateProjectResource).mockImplementation(async (_, fields) => ({
    success: true,
    resource: { ...note, label: 'All keys', ...fields } as typeof note,
  }));
  const { user } = await open();
  await user.click(screen.getByRole('button', { name: 'Edit note: Keys' }));
  const title = await screen.findByLabelText('Title');
  await user.type(title, ' of Sam{Enter}');
  await screen.findByRole('region', { name: 'Two versions of the title' });
  // The first Enter must end in the question, with nothing written yet.
  expect(updateProjectResource).not.toHaveBeenCalled();
  await user.click(screen.getByRole('button', { name: 'Keep mine' }));
  // Deciding doesn't save by itself; this second Enter does.
  await user.type(title, '{Enter}');
  await screen.findByText('Keys of Sam');
  // The body isn't sent, so the colleague's 'Two' stays as it is.
  expect(updateProjectResource).toHaveBeenCalledExactlyOnceWith(5, { label: 'Keys of Sam' });
});

test('a link without a protocol gets one, is added once though its answer is lost, and opens', async () => {
  const made = sampleResource({ ...link, id: 9, url: 'https://b.test/plan.png', label: 'b.test/plan.png' });
  // The request counts as aborted, but the project loaded below already contains the link: the
  // server stored it and just the answer was lost.
  vi.mocked(createProjectResource).mockResolvedValue({ success: false, aborted: true });
  vi.mocked(loadProjectDetails).mockResolvedValue({
    success: true,
    project: { ...project, resources: [...project.resources, made] },
    project_users: [],
    linked_company_users: [],
  });
  const { user } = await open();
  await user.click(screen.getByRole('button', { name: 'Add link' }));
  // Enter on the empty form has to stop at the message, which the single call counted further down
  // confirms.
  await user.keyboard('{Enter}');
  await screen.findByText('URL is required');
  await user.keyboard('b.test/plan.png{Enter}');
  await screen.findByText('Failed to add link');
  expect(createProjectResource).toHaveBeenCalledExactlyOnceWith({
    project_id: project.id,
    type: 'link',
    url: 'https://b.test/plan.png',
    label: 'b.test/plan.png',
  });
  // The second try must find the link that is already there, open it and create nothing, so the
  // count stays at one.
  await user.click(screen.getByRole('button', { name: 'Add link' }));
  await screen.findByRole('dialog', { name: 'b.test/plan.png' });
  expect(createProjectResource).toHaveBeenCalledOnce();
  // The form has to be gone as well, since the opened link takes its place.
  await waitFor(() => expect(screen.queryByLabelText('URL')).toBeNull());
});
