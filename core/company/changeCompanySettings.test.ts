/*
 * Checks how changes of the company settings show at once and then settle on what the server has.
 * Each call of `saveCompanySettings` parks its resolver in `answers`, and `answer` releases the
 * oldest one, so a test can look at the store while a save is still on its way. Settings and
 * features are compared together, because one change can touch both.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { sampleUserData } from '#testing/samples/person.ts';
import type { ServiceResult } from '../records/result.ts';
import { getCompanySettings, saveCompanySettings } from '../services/companies.ts';
import { createAppStore } from '../store/createAppStore.ts';
import { START_STATE } from '../store/state.ts';
import { beginSettingsLoad, changeCompanySettings, loadCompanySettings } from './changeCompanySettings.ts';

vi.mock('../services/companies.ts', () => ({ getCompanySettings: vi.fn(), saveCompanySettings: vi.fn() }));

const REFUSED = { success: false, status: 422 } as const;

let answers: ((answer: ServiceResult) => void)[];
// `stored` in the tested module outlives a test and is let go once no edit is left, so a test
// should have its saves answered before it ends.
beforeEach(() => {
  answers = [];
  vi.mocked(saveCompanySettings).mockImplementation(() => new Promise((resolve) => answers.push(resolve)));
});
async function answer(success: boolean): Promise<void> {
  // Waits for exactly one. With two changes pending, the second save must not have gone out before
  // the first is answered, or there would be two resolvers here.
  await vi.waitFor(() => expect(answers).toHaveLength(1));
  answers.shift()!(success ? { success } : REFUSED);
}

test('settings and features follow a change at once, and go back to what the server has when it is refused', async () => {
  const store = createAppStore({ companySettings: { timezone: 'UTC' }, allowedFeatures: ['job-board', 'vault'] });
  const shown = () => [store.now().companySettings.job_board_enabled ?? true, store.now().allowedFeatures];

  const off = changeCompanySettings(store, { job_board_enabled: false });
  expect(shown()).toEqual([false, ['vault']]);
  const on = changeCompanySettings(store, { job_board_enabled: true, job_board_pool_membership_only: true });
  // A feature that is switched on again goes to the end of the list, so 'job-board' now follows
  // 'vault'.
  expect(shown()).toEqual([true, ['vault', 'job-board']]);
  await answer(true);
  await off;
  expect(shown()).toEqual([true, ['vault', 'job-board']]);
  await answer(false);
  expect(await on).toEqual(REFUSED);
  // Only the second change is taken back. The first was saved, so the job board stays off, and the
  // membership setting goes with the refused save.
  expect(shown()).toEqual([false, ['vault']]);
  expect(store.now().companySettings).toEqual({ timezone: 'UTC', job_board_enabled: false });
});

test.each([true, false])('what is loaded during a save stays, and so does what was saved (%s)', async (isSaved) => {
  const store = createAppStore();
  // Both loads begin before the change, so their answers may be older than it.
  const takeFirst = beginSettingsLoad(store);
  const takeOlder = beginSettingsLoad(store);
  const saving = changeCompanySettings(store, { crm_enabled: true });
  // `toBe` asks for the very same object, since settings that were never loaded are recognised by
  // identity.
  expect(store.now().companySettings, 'nothing is known yet').toBe(START_STATE.companySettings);

  const loaded = { allowedFeatures: ['finances', 'vault'], companySettings: { timezone: 'Asia/Tokyo' } } as const;
  // The change is still pending, so it is laid over what was loaded: 'crm' joins the two loaded
  // features.
  takeFirst(loaded);
  const changed = {
    companySettings: { timezone: 'Asia/Tokyo', crm_enabled: true },
    allowedFeatures: ['finances', 'vault', 'crm'],
  };
  expect(store.now()).toMatchObject(changed);
  await answer(isSaved);
  await saving;
  const present = isSaved ? changed : loaded;
  expect(store.now()).toMatchObject(present);
  // After a successful save the change is applied to this older answer again; after a refused one
  // nothing is added.
  takeOlder(loaded); // the server has read it before it saved
  expect(store.now().companySettings).toEqual(present.companySettings);
  expect(store.now().allowedFeatures).toEqual(present.allowedFeatures);
});

test('a page that still shows the former company neither changes nor takes over what the one has that the person has gone to', async () => {
  const userData = sampleUserData();
  // The browser's storage names company 102 while the store still holds the sample's, as in a tab
  // left open during a switch.
  localStorage.setItem('userData', JSON.stringify({ ...userData, companyUser: { company_id: 102 } }));
  const store = createAppStore({ userData, companySettings: { timezone: 'UTC' } });
  expect(await changeCompanySettings(store, { timezone: 'Asia/Tokyo' })).toMatchObject({ success: false });
  vi.mocked(getCompanySettings).mockResolvedValue({ success: true, allowedFeatures: [], companySettings: {} });
  expect(await loadCompanySettings(store)).toMatchObject({ success: false });
  // No resolver is waiting, so the save was never sent. The load was answered, but its empty
  // settings were dropped.
  expect([store.now().companySettings, answers]).toEqual([{ timezone: 'UTC' }, []]);
});

test('what the server has shows after a lost answer', async () => {
  const store = createAppStore({ companySettings: { timezone: 'UTC' }, allowedFeatures: [] });
  const loaded = { success: true, companySettings: { timezone: 'Asia/Tokyo' }, allowedFeatures: [] } as const;
  vi.mocked(getCompanySettings).mockResolvedValue(loaded);
  const saving = changeCompanySettings(store, { timezone: 'Asia/Tokyo' });
  await vi.waitFor(() => expect(answers).toHaveLength(1));
  // Resolved by hand, as `answer` knows only success and refusal. An aborted save leaves open
  // whether the server has the change, so the settings are loaded again, which the caller doesn't
  // wait for.
  answers.shift()!({ success: false, aborted: true });
  expect(await saving).toMatchObject({ success: false });
  await vi.waitFor(() => expect(store.now().companySettings).toEqual({ timezone: 'Asia/Tokyo' }));
});
