import { expect, test, vi } from 'vitest';
import { createApiToken, getApiTokens } from '#core/services/apiTokens.ts';
import { makeApiKeys } from './makeApiKeys.ts';

vi.mock('#core/services/apiTokens.ts');

const key = (id: number, name: string) => ({ id, name, is_current: false, created_at: '', last_used_at: null });

test('a key that the server made long after it was asked is found by the next try', async () => {
  const keys = [key(1, 'CLI')]; // an older one of the same name, which somebody uses
  vi.mocked(getApiTokens).mockImplementation(async () => ({ success: true, tokens: [...keys] }));
  vi.mocked(createApiToken).mockResolvedValueOnce({ success: false, aborted: true });
  const make = makeApiKeys();
  expect(await make('CLI')).toEqual({ lost: [], failure: { success: false, aborted: true } });

  keys.push(key(2, 'CLI'), key(3, 'Made elsewhere'));
  vi.mocked(createApiToken).mockResolvedValue({ success: true, token: '4|secret', name: 'CLI' });
  expect(await make('CLI')).toEqual({ lost: [2], token: '4|secret' });
  expect(await make('CLI')).toEqual({ lost: [], token: '4|secret' });
});

test('without a look at the keys none is made, and a refusal says why', async () => {
  vi.mocked(createApiToken).mockClear();
  vi.mocked(getApiTokens).mockResolvedValueOnce({ success: false });
  expect(await makeApiKeys()('CLI')).toMatchObject({ failure: { success: false } });
  expect(createApiToken).not.toHaveBeenCalled();
  vi.mocked(createApiToken).mockResolvedValue({ success: false, status: 422, error: 'Too many keys' });
  expect(await makeApiKeys()('CLI')).toMatchObject({ failure: { message: 'Too many keys' } });
});
