import { afterEach, beforeEach, expect, it } from 'vitest';
import { testClock } from '../../clock.ts';
import { signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';

let server: Sandbox;
beforeEach(async () => void (server = await startSandbox({ clock: testClock('2026-03-14T09:30:00Z') })));
afterEach(() => server.close());

const keysOf = ({ cards }: Record<string, unknown>) => (cards as { key: string }[]).map(({ key }) => key);

it('gives each role the cards that it can use, in each company anew', async () => {
  const [mara, june, sam] = [await signIn(server, 1), await signIn(server, 9), await signIn(server, 6)];
  expect(keysOf(await mara('GET setup/status'))).toHaveLength(8);
  expect(keysOf(await june('GET setup/status'))).toEqual([
    'watch-tour',
    'import-projects',
    'vault',
    'notifications',
    'theme',
  ]);
  expect(keysOf(await sam('GET setup/status'))).toEqual(['watch-tour', 'notifications', 'theme']);
  expect(await june('POST setup/cards/job-board/done')).toMatchObject({ http: 404 });

  await mara('PUT company-settings', { settings: { vault_enabled: false } });
  expect(keysOf(await june('GET setup/status'))).not.toContain('vault');
  await mara('POST set-current-company/102');
  // The master password is the same everywhere.
  expect(await mara('GET setup/status')).toMatchObject({ pending_count: 7, setup_completed_at: null });
});

it('is complete once nothing is left, and open again with one card or all', async () => {
  const mara = await signIn(server, 1);
  expect(await mara('GET setup/status')).toMatchObject({ pending_count: 2, next_recommended: 'job-board' });
  await mara('POST setup/cards/job-board/done');
  await mara('POST setup/cards/notifications/skip');
  const complete = { pending_count: 0, setup_completed_at: '2026-03-14 09:30:00', next_recommended: null };
  expect(await mara('GET setup/status')).toMatchObject(complete);
  await mara('POST setup/cards/theme/reopen');
  expect(await mara('GET setup/status')).toMatchObject({ pending_count: 1, setup_completed_at: null });
  await mara('POST setup/reset');
  expect(await mara('GET setup/status')).toMatchObject({ pending_count: 7, next_recommended: 'watch-tour' });
});

it('welcomes nobody again who comes into another company', async () => {
  await (
    await signIn(server, 1)
  )('POST set-current-company/102');
  server.records.companyUsers = server.records.companyUsers.map((row) =>
    row.company_id === 102 ? { ...row, onboarded_at: null } : row,
  );
  const session = await (await signIn(server))('POST login', { email: 'user1@demo.test', password: 'demo-Pass1' });
  expect(session).toMatchObject({ companyUser: { company_id: 102 }, onboarded_at: expect.any(String) });
});

it('keeps who has been welcomed, and which mails they want', async () => {
  const mara = await signIn(server, 1);
  const welcomed = () => server.records.companyUsers.find(({ id }) => id === 1001)!.onboarded_at;
  await mara('POST onboarding/reset');
  expect(welcomed()).toBeNull();
  await mara('POST onboarding/seen');
  expect(welcomed()).toBe('2026-03-14 09:30:00');

  expect(await mara('GET onboarding/marketing-emails')).toMatchObject({ enabled: false });
  await mara('POST onboarding/marketing-emails', { enabled: 'true' });
  await mara('POST onboarding/feature-releases-emails', { enabled: 'false' });
  expect(await mara('GET onboarding/marketing-emails')).toMatchObject({ enabled: true });
  expect(await mara('GET onboarding/feature-releases-emails')).toMatchObject({ enabled: false });
  expect(await mara('POST onboarding/test-drip')).toMatchObject({ http: 403 });
  const lena = await signIn(server, 3);
  expect(await lena('POST onboarding/test-drip')).toMatchObject({ sent: 5, errors: [], email: 'user3@demo.test' });
});

it('saves the company settings that are sent, and refuses what is none', async () => {
  const [mara, june] = [await signIn(server, 1), await signIn(server, 9)];
  const save = (settings: object) => mara('PUT company-settings', { settings });
  expect(await june('PUT company-settings', { settings: { crm_enabled: true } })).toMatchObject({ http: 403 });
  expect(await save({ timezone: 'Mars/Olympus' })).toMatchObject({ http: 422 });
  const { companySettings: before } = await mara('GET company-settings');
  await save({ job_board_enabled: false, ai_time_multiplier: 0, unknown: 1 });
  const after = await june('GET company-settings');
  expect(after.companySettings).toEqual({ ...(before as object), job_board_enabled: false, ai_time_multiplier: 0 });
  expect(after.allowedFeatures).not.toContain('job-board');
});

it('gives notification preferences whole, and takes back only these', async () => {
  const june = await signIn(server, 9);
  const { success: _success, http: _http, ...preferences } = await june('GET user/notification-preferences');
  expect(Object.keys(preferences)).toHaveLength(17);
  const changed = { ...preferences, mentioned: { push: true, email: false } };
  expect(await june('PUT user/notification-preferences', { ...changed, success: true })).toMatchObject({ http: 422 });
  await june('PUT user/notification-preferences', changed);
  expect(await june('GET user/notification-preferences')).toMatchObject(changed);
  expect((await june('GET setup/status')).cards).toContainEqual({ key: 'notifications', status: 'auto_done' });
});
