import { expect, test, vi } from 'vitest';
import { platformLabel } from './platformLabel.ts';

const MAC = 'Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15_7) AppleWebKit/537.36 (KHTML, like Gecko)';

test.each([
  ['Mozilla/5.0 (X11; Linux x86_64; rv:128.0) Gecko/20100101 Firefox/128.0', '', 'desktop · Firefox 128 on Linux'],
  [`${MAC} Chrome/120.0.0.0 Safari/537.36`, '1.4.0', 'desktop v1.4.0 · Chrome 120 on macOS'],
  [`${MAC} Chrome/120.0.0.0 Safari/537.36 Edg/121.0`, '', 'desktop · Edge 121 on macOS'],
  [
    'Mozilla/5.0 (iPhone; CPU iPhone OS 17_0 like Mac OS X) AppleWebKit/605 Version/17.0 Mobile Safari/604',
    '',
    'desktop · Safari 17 on iOS',
  ],
  ['curl', '', 'desktop'],
])('%s', (userAgent, version, label) => {
  vi.stubGlobal('navigator', { userAgent });
  expect(platformLabel(version)).toBe(label);
});
