import { screen, waitFor } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { expect, test, vi } from 'vitest';
import type { DesktopBridge } from '#core/desktop/desktopBridge.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleProject } from '#testing/samples/project.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import GitIntegrationPage from './page.tsx';

vi.mock('#ui/toasts/toasts.ts', () => ({ toastError: vi.fn(), toastSuccess: vi.fn() }));

test('keeps the branch of a project beside its repositories, which stay as they were stored', async () => {
  const stored = { name: 'trails', path: '~/trails', baseBranch: '', remote: 'upstream', showDetails: true };
  const gitSetProjectConfig = vi.fn<NonNullable<DesktopBridge['gitSetProjectConfig']>>();
  gitSetProjectConfig.mockResolvedValue({ success: true });
  vi.stubGlobal('ipc', {
    gitGetBaseDir: async () => ({ success: true, dir: '~/Sites' }),
    gitGetProjectConfig: async () => ({ success: true, config: { repos: [stored], remote: 'origin' } }),
    gitSetProjectConfig,
  } satisfies DesktopBridge);
  renderInApp(<GitIntegrationPage />, { state: { projects: [sampleProject({ name: 'Trails' })] } });

  await userEvent.selectOptions(await screen.findByLabelText('Select Project'), 'Trails');
  await userEvent.type(await screen.findByLabelText('Base Branch'), 'develop');
  await userEvent.clear(screen.getByLabelText('Remote'));
  await userEvent.click(screen.getByRole('button', { name: 'Add Repo' }));
  await userEvent.keyboard('api{Enter}');
  await waitFor(() => expect(toastSuccess).toHaveBeenCalledWith('Project git configuration saved!'));
  expect(gitSetProjectConfig).toHaveBeenCalledExactlyOnceWith('p1', {
    repos: [stored, { name: 'api', path: '' }],
    baseBranch: 'develop',
  });
});
