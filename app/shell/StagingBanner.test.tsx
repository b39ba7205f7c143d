import { render } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { settings } from '#core/settings.ts';
import { StagingBanner } from './StagingBanner.tsx';

vi.mock('#core/settings.ts', () => ({ settings: {} }));

test.each<[APP_ENV: string, API_BASE: string, hostname: string, isShown: boolean]>([
  ['', '', 'app.demo.test', false],
  ['production', 'https://api.demo.test', 'app.demo.test', false],
  ['Staging', '', 'app.demo.test', true],
  ['', 'https://api.STAGING.demo.test', 'app.demo.test', true],
  ['', '', 'staging-2.demo.test', true],
])('environment "%s" with the backend "%s" at %s: %s', (APP_ENV, API_BASE, hostname, isShown) => {
  Object.assign(settings, { APP_ENV, API_BASE });
  vi.stubGlobal('location', { hostname });
  expect(render(<StagingBanner />).container.textContent !== '').toBe(isShown);
});
