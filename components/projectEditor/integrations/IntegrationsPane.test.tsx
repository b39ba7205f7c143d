/*
 * Runs the whole pane against mocked services and checks what the user sees after lost, refused
 * and successful answers. Each test sets the answers it needs, opens the pane through open(), and
 * then acts by role and label as a user would. The shared beforeEach leaves one integration in the
 * list, so a test only states what differs. A recurring check is that 'first-key' isn't on the
 * page unless somebody asked for it.
 */
import { screen, waitFor, within } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import type { ProjectIntegration } from '#core/records/integration.ts';
import * as services from '#core/services/integrations.ts';
import { clearPersonalState } from '#core/session/personalState.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { type OpenProject, OpenProjectContext } from '../openProject.ts';
import { USUAL_MAPPING } from './fieldMappings.ts';
import { IntegrationsPane } from './IntegrationsPane.tsx';

vi.mock('#core/services/integrations.ts');
const server = vi.mocked(services);

/**
 * Fresh object for each call; the given fields win because they are spread last.
 */
const integration = (fields: Partial<ProjectIntegration> = {}): ProjectIntegration => ({
  id: 1,
  project_id: 'p1',
  name: 'Report a trail',
  type: 'custom',
  is_active: true,
  webhook_url: 'http://localhost/api/integrations/1/tasks',
  api_key: 'first-key',
  requests_count: 2,
  last_request_at: null,
  field_mappings: USUAL_MAPPING,
  ...fields,
});
const refused = { success: false, status: 500 } as const;

let setCount: ReturnType<typeof vi.fn<OpenProject['setCount']>>;
// The order matters: the reset wipes the answers of all mocks, so the default list has to be set
// after it, and the answers of a test come later still.
beforeEach(() => {
  clearPersonalState();
  vi.resetAllMocks();
  setCount = vi.fn<OpenProject['setCount']>();
  server.getIntegrations.mockResolvedValue({ success: true, integrations: [integration()] });
});

async function open() {
  // Holds just what the pane needs here. Without saved there is no inbound address, so that part
  // isn't drawn.
  const project: Partial<OpenProject> = { projectId: 'p1', setCount };
  const app = renderInApp(
    <OpenProjectContext value={project as OpenProject}>
      <IntegrationsPane />
    </OpenProjectContext>,
  );
  // Waits for the loaded list, so that tests can use its buttons at once.
  await screen.findByText('Report a trail');
  return app;
}
const dialog = () => within(screen.getByRole('dialog'));

test('an integration whose answer got lost is created once, and its key alone is in clear', async () => {
  const { user } = await open();
  expect(screen.queryByText('first-key')).toBeNull();
  expect(screen.getByText('custom')).toBeTruthy();
  await user.click(screen.getByRole('button', { name: 'Show API Key: Report a trail' }));
  expect(screen.getByText('first-key')).toBeTruthy();

  await user.click(screen.getByRole('button', { name: 'Add Integration' }));
  // Typed without a click, so the name field must have the focus on opening. Blanks alone keep
  // Next disabled, but they stay in the field: the name ends up as '   Contact form', as in the
  // made integration below.
  await user.keyboard('   ');
  expect(dialog().getByRole<HTMLButtonElement>('button', { name: 'Next →' }).disabled).toBe(true);
  await user.keyboard('Contact form{Enter}');
  const title = await dialog().findByLabelText('Task Title');
  await user.clear(title);
  await user.type(title, 'your-subject');
  // getByText throws when nothing matches, so the call is a check in itself. It shows that the
  // sample follows the renamed key.
  dialog().getByText(/"your-subject": "Question/);

  // Stands for a lost answer: the form hears of a failure, although the list below will show that
  // the integration was made.
  server.createIntegration.mockResolvedValue({ success: false, error: 'Failed to fetch' });
  await user.click(dialog().getByRole('button', { name: 'Create Integration' }));
  await dialog().findByText(/The server does not answer/);
  const made = integration({
    id: 2,
    name: '   Contact form',
    type: 'webhook',
    api_key: 'second-key',
    field_mappings: { ...USUAL_MAPPING, subject: 'your-subject' },
  });
  // Id 2 is new in the list, with the same name apart from outer blanks, the same type and equal
  // mappings, so the second press takes it over instead of creating another.
  server.getIntegrations.mockResolvedValue({ success: true, integrations: [integration(), made] });
  await user.click(dialog().getByRole('button', { name: 'Create Integration' }));

  await screen.findByText('second-key');
  expect(document.activeElement?.textContent).toContain('second-key'); // below the help, out of view
  expect(screen.queryByText('first-key')).toBeNull();
  expect(server.createIntegration).toHaveBeenCalledOnce();
  await waitFor(() => expect(setCount).toHaveBeenLastCalledWith('integrations', 2));
});

test.each([
  ['Field Mappings', 'Save Mappings', () => server.updateIntegration, 'Failed to save field mappings'],
  ['Regenerate Key', 'Delete', () => server.regenerateIntegrationKey, 'Failed to regenerate API key'],
  ['Delete', 'Delete', () => server.deleteIntegration, 'Failed to delete integration'],
  ['View Stats', '', () => server.getIntegrationStats, 'Failed to load statistics'],
  ['Test Integration', '', () => server.testIntegration, 'Failed to generate test'],
])('says that "%s" failed, and leaves all as it was', async (item, button, request, text) => {
  // Refuses the one request of this row, before the pane opens.
  request().mockResolvedValue(refused);
  const { user } = await open();
  await user.click(screen.getByRole('button', { name: 'Actions: Report a trail' }));
  await user.click(screen.getByRole('menuitem', { name: item }));
  // Rows with an empty button name send their request as soon as the dialog opens, so there is
  // nothing to confirm.
  if (button) await user.click(screen.getByRole('button', { name: button }));
  await screen.findByText(text);
  screen.getByText('Report a trail');
  expect(screen.queryByText('first-key')).toBeNull();
});

test('a refused switch stays as it was', async () => {
  server.updateIntegration.mockResolvedValue(refused);
  const { user } = await open();
  await user.click(screen.getByRole('switch', { name: 'Active: Report a trail' }));
  await screen.findByText('Failed to update integration');
  expect(screen.getByRole('switch').getAttribute('aria-checked')).toBe('true');
});

test('a test command shows its key only when asked, and tells when it was not copied', async () => {
  server.testIntegration.mockResolvedValue({ success: true, curl_example: "curl -H 'X-API-Key: first-key' -d '{}'" });
  const { user } = await open();
  // user-event's setup puts its own stub on navigator.clipboard, so a spy set before that would
  // sit on the replaced object.
  vi.spyOn(navigator.clipboard, 'writeText').mockRejectedValue(new Error('Not allowed'));
  await user.click(screen.getByRole('button', { name: 'Actions: Report a trail' }));
  await user.click(screen.getByRole('menuitem', { name: 'Test Integration' }));
  await dialog().findByText(/The browser didn't allow copying/);
  expect(screen.queryByText(/first-key/)).toBeNull();
  await user.click(dialog().getByRole('button', { name: 'Show API Key' }));
  dialog().getByText(/first-key/);
});
