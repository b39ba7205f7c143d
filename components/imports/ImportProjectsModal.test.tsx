import { act, screen, within } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { importProjects } from '#core/services/projects.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleClient } from '#testing/samples/client.ts';
import ImportProjectsModal from './ImportProjectsModal.tsx';

vi.mock('#core/services/projects.ts', () => ({ importProjects: vi.fn() }));

beforeEach(() => void vi.clearAllMocks());

const button = (name: string | RegExp) => screen.getByRole<HTMLButtonElement>('button', { name });

test('a file is matched, corrected and imported', async () => {
  vi.mocked(importProjects).mockResolvedValueOnce({
    success: true,
    totals: { projects: 2, clients_created: 1, client_contracts: 0, project_contracts: 2 },
    project_id_map: {},
  });
  const onClose = vi.fn();
  const { user } = renderInApp(<ImportProjectsModal isOpen onClose={onClose} />, {
    state: { clients: [sampleClient({ id: 'acme', name: 'Acme ' })] },
  });
  const file = new File(['Company;Town;Town;Rate\nAcme;York;Leeds;$80\nBolts;;;90\n'], 'projects.csv');
  await user.upload(screen.getByLabelText('Click to choose a CSV file'), file);
  await user.click(button('Next'));
  await user.selectOptions(screen.getAllByLabelText('Field for Town')[1]!, 'client_state');
  await user.click(button('Continue'));
  screen.getByText((_, element) => element?.textContent === '2 rows • 1 matched + 1 new clients • 1 row with errors');
  expect(button('Confirm import').disabled).toBe(true);
  await user.click(button('1 row with errors'));
  expect(document.activeElement!.getAttribute('aria-label')).toBe('project_rate, row 1');
  await user.keyboard('{Control>}a{/Control}80{Enter}');
  expect(document.activeElement!.getAttribute('aria-label')).toBe('project_rate, row 2');
  await user.click(button('Confirm import'));
  expect(vi.mocked(importProjects).mock.lastCall![0]).toMatchObject([
    { client_id: 'acme', client_name: 'Acme', client_city: 'York', client_state: 'Leeds', project_rate: '80' },
    { client_id: null, client_name: 'Bolts', project_name: 'Bolts', client_city: '', project_rate: '90' },
  ]);
  expect(within(screen.getByRole('dialog')).getByRole('status').textContent).toBe('Import complete');
  await user.click(button('Done'));
  expect(onClose).toHaveBeenCalledOnce();
  await act(async () => {});
});
