/*
 * Checks when a vault's status is asked for and who is drawn again for it, with the server's
 * answer replaced by a failure. One store goes from visitor to guest to member, so the calls
 * counted add up over the whole first test. The second test builds a session without React, on a
 * page that lacks the browser's cipher.
 */
import { act, render } from '@testing-library/react';
import { StrictMode } from 'react';
import { expect, test, vi } from 'vitest';
import { sampleUserData } from '#testing/samples/person.ts';
import { getVaultStatus } from '../services/vault.ts';
import { createAppStore } from '../store/createAppStore.ts';
import { StoreProvider } from '../store/StoreProvider.tsx';
import { createVaultSession } from './createVaultSession.ts';
import { useVault } from './useVault.ts';
import { VaultProvider } from './VaultProvider.tsx';

/** This page has no other tabs. */
class NoTabs {
  close() {}
}
// A failure without `signedOut` ends the loading with `statusUnknown`, which the reader below
// records as "unknown".
vi.mock('../services/vault.ts', () => ({ getVaultStatus: vi.fn(async () => ({ success: false, status: 502 })) }));

test('each sign-in asks for the status once, and visitors and guests never do', async () => {
  vi.stubGlobal('BroadcastChannel', NoTabs);
  vi.useFakeTimers();
  for (const level of ['debug', 'warn'] as const) vi.spyOn(console, level).mockReturnValue();
  const guest = sampleUserData({ user_id: 2, role: 'guest_user' });
  const store = createAppStore({});
  const drawn = vi.fn();
  const states: string[] = [];
  const Page = () => void drawn();
  const Reader = () => {
    const { loading, statusUnknown } = useVault();
    states.push(loading ? 'loading' : statusUnknown ? 'unknown' : 'known');
    return null;
  };
  render(
    <StrictMode>
      <StoreProvider store={store}>
        <VaultProvider onIdleLock={vi.fn()}>
          <Page />
          <Reader />
        </VaultProvider>
      </StoreProvider>
    </StrictMode>,
  );
  // Strict mode draws twice, so the count is compared with this one and not with 1.
  const drawnAtFirst = drawn.mock.calls.length;
  const asked = vi.mocked(getVaultStatus);

  act(() => store.login(guest));
  await act(() => vi.advanceTimersByTimeAsync(2000));
  // An import still under way could ask late, so it is waited for before the count is checked.
  await vi.dynamicImportSettled();
  expect(asked).not.toHaveBeenCalled();

  // The same person signs in twice: the second time must start at "loading" again and ask once
  // more.
  for (const times of [1, 2]) {
    act(() => store.login(sampleUserData()));
    expect(states.at(-1)).toBe('loading');
    await act(() => vi.advanceTimersByTimeAsync(2000));
    await vi.waitFor(() => expect(states.at(-1)).toBe('unknown'));
    expect(asked).toHaveBeenCalledTimes(times);
  }
  // `Page` doesn't read the vault, so none of the changes above may draw it.
  expect(drawn).toHaveBeenCalledTimes(drawnAtFirst);
  vi.useRealTimers();
});

test('a page that did not come over https says why no password opens the vault', async () => {
  vi.stubGlobal('BroadcastChannel', NoTabs);
  // Without `subtle` the attempt ends before the password is used.
  vi.stubGlobal('crypto', {});
  vi.spyOn(console, 'warn').mockReturnValue();
  const { members, end } = createVaultSession(vi.fn(), vi.fn());
  expect(await members.unlockVault('right')).toMatchObject({ error: expect.stringMatching('over https') });
  end();
});
