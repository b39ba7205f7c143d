import { screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { expect, test, vi } from 'vitest';
import type { ServiceResult } from '#core/records/result.ts';
import { authorizeCliLogin, getCliLogin } from '#core/services/cliLogin.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import CliLoginPage from './page.tsx';

vi.mock('#core/services/cliLogin.ts', () => ({ getCliLogin: vi.fn(), authorizeCliLogin: vi.fn() }));

const open = (search: string) =>
  renderInApp(<CliLoginPage />, { path: `/cli-login${search}`, state: { isAuthenticated: true } });

test('names who asks, and stays ready after a failure', async () => {
  vi.mocked(getCliLogin).mockResolvedValue({ success: true, state: '0123456789', device_label: 'Laptop' });
  let refuse: (answer: ServiceResult) => void = () => undefined;
  vi.mocked(authorizeCliLogin)
    .mockReturnValueOnce(new Promise((resolve) => (refuse = resolve)))
    .mockResolvedValueOnce({ success: true });
  open('?state=0123456789');
  const authorize = await screen.findByRole('button', { name: 'Authorize' });
  for (const text of ['mara@example.test', 'Device: Laptop', 'From IP: unknown', 'Request ID: 01234567…']) {
    expect(screen.getByText(text)).toBeTruthy();
  }
  await userEvent.dblClick(authorize);
  expect(authorizeCliLogin).toHaveBeenCalledExactlyOnceWith('0123456789');
  refuse({ success: false });
  expect((await screen.findByRole('alert')).textContent).toBe('Authorize failed.');
  await userEvent.click(authorize);
  expect(screen.getByText('CLI authorized')).toBeTruthy();
  expect(screen.queryByRole('button')).toBeNull();
});

test('asks nothing without a request', () => {
  vi.mocked(getCliLogin).mockClear();
  open('');
  expect(screen.getByRole('alert').textContent).toContain('Re-run `tm login` in your terminal.');
  expect(getCliLogin).not.toHaveBeenCalled();
});
