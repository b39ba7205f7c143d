import { screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { startSession } from '#core/session/session.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleUserData } from '#testing/samples/person.ts';
import AiUsagePage from './page.tsx';

const figure = async (label: string) => (await screen.findByText(label)).nextElementSibling!.textContent;

test('figures stand below the days that they answer for, until others are there', async () => {
  let answer = () => {};
  const usage = (cost_usd: number) =>
    Response.json({
      success: true,
      totals: { cost_usd },
      companies: [{ cost_usd, by_source: { importer: 1, courier: cost_usd } }],
    });
  const server = vi.fn(async (url: string) => {
    if (url.includes('storage-usage')) return Response.json({ success: true, source: 'disk', totals: { files: 1234 } });
    if (url.endsWith('days=30')) return usage(1234.5);
    await new Promise<void>((done) => (answer = done));
    return usage(7);
  });
  vi.stubGlobal('fetch', server);
  startSession(sampleUserData());
  const { user } = renderInApp(<AiUsagePage />);
  await vi.waitFor(async () => expect(await figure('Total cost (30d)')).toBe('$1,234.50'));
  expect(await figure('Model calls')).toBe('0');
  expect(screen.getByText('Company #?').closest('tr')!.textContent).toContain('Importer: $1.00courier: $1,234.50');
  expect(await figure('Objects')).toBe('1,234');
  expect(screen.queryByText('Unattributed')).toBeNull();
  expect(screen.getByText('php artisan storage:reconcile')).toBeTruthy();

  await user.click(screen.getByRole('button', { name: '7d' }));
  expect(await figure('Total cost (30d)')).toBe('$1,234.50');
  answer();
  expect(await figure('Total cost (7d)')).toBe('$7.00');
});
