import { afterEach, expect, test, vi } from 'vitest';

afterEach(() => vi.unstubAllEnvs());

test.each([
  ['https://updates.example.com/tallowmere', true],
  ['http://127.0.0.1:4400/', true],
  ['', true],
  ['http://updates.example.com/', false],
  ['http://localhost:80@updates.example.com/', false],
  ['updates.example.com', false],
])('with updates from "%s", the program is packaged: %s', async (feed, isPackaged) => {
  vi.stubEnv('UPDATE_FEED', feed);
  vi.resetModules();
  const settings = import('../electron-builder.js');
  if (isPackaged) expect((await settings).default.publish?.url).toBe(feed || undefined);
  else await expect(settings).rejects.toThrow('UPDATE_FEED must begin with https://');
});
