import { beforeEach, expect, test, vi } from 'vitest';
import { sampleUserData } from '#testing/samples/person.ts';
import { registerPersonalState } from './personalState.ts';
import {
  currentSender,
  endSession,
  enterCompany,
  expireSession,
  getToken,
  isStillSignedIn,
  mergeIntoSession,
  onSessionChangedElsewhere,
  readSession,
  renewTokens,
  startSession,
} from './session.ts';

const ada = sampleUserData({
  access_token: 'first',
  refresh_token: 'r1',
  name: 'Ada',
});

beforeEach(() => {
  endSession();
  startSession(ada);
});

test('ids are numbers and the older token counts, whatever form is stored', () => {
  localStorage.setItem(
    'userData',
    '{"user_id":"7","auth_token":"old","access_token":"","companyUser":{"id":"9","company_id":"101"}}',
  );
  expect(readSession()).toMatchObject({ user_id: 7, companyUser: { id: 9, company_id: 101 } });
  expect(getToken()).toBe('old');
  localStorage.setItem('userData', '{broken');
  expect(readSession()).toBeUndefined();
});

test('changed fields never bring older tokens back', () => {
  expect(renewTokens('r1', { access_token: 'second', refresh_token: 'r2' })).toBe(true);
  mergeIntoSession({ ...ada, name: 'Ada L.' });
  expect(readSession()).toMatchObject({ access_token: 'second', refresh_token: 'r2', name: 'Ada L.' });
});

test('a refresh that ends after a sign-out or another sign-in changes nothing', () => {
  endSession();
  expect(renewTokens('r1', { access_token: 'late' })).toBe(false);
  mergeIntoSession({ name: 'Ada' });
  expect(readSession()).toBeUndefined();
});

test('signing in or out clears what the page keeps of the former person', () => {
  const clear = vi.fn();
  const takeBack = registerPersonalState(clear);
  endSession();
  startSession(ada);
  takeBack();
  expect(clear).toHaveBeenCalledTimes(2);
});

const OF_THE_MACHINE = ['theme', 'tallowmere_device_id', 'dismissedTipIds', 'task-branch-t1', 'chatPanel_drawer_width'];
const OF_THE_TAB = ['tlm:openOverlays', '__tlm_err_app:boom'];
const OF_THE_PERSON = ['lastURL', 'report_filters_payable', 'invented later'];
const keysIn = (storage: Storage) => Object.keys(storage).filter((key) => !['userData', 'storedFor'].includes(key));

const bob = { ...ada, user_id: 2 };
const elsewhere = { ...ada.companyUser, company_id: 102 };

test.each<[what: string, rest: 'goes' | 'stays', step: () => void]>([
  ['signing out', 'goes', endSession],
  ['another sign-in', 'goes', () => startSession(bob)],
  ['another sign-in after an expired session', 'goes', () => (expireSession(), startSession(bob))],
  ['a change of company', 'goes', () => enterCompany({ role: 'user', companyUser: elsewhere })],
  ['an expired session', 'stays', expireSession],
  ['a new session of the same person', 'stays', () => (expireSession(), startSession(ada))],
])("after %s, all but the machine's own %s", (_, rest, step) => {
  for (const key of [...OF_THE_MACHINE, ...OF_THE_PERSON]) localStorage.setItem(key, '1');
  for (const key of [...OF_THE_TAB, ...OF_THE_PERSON]) sessionStorage.setItem(key, '1');
  step();
  expect(keysIn(localStorage)).toEqual([...OF_THE_MACHINE, ...(rest === 'stays' ? OF_THE_PERSON : [])]);
  expect(keysIn(sessionStorage)).toEqual([...OF_THE_TAB, ...(rest === 'stays' ? OF_THE_PERSON : [])]);
});

test.each<[step: string, left: number, take: () => void]>([
  ['signing out', 0, endSession],
  ['an expired session', 0, expireSession],
  ['another sign-in', 0, () => startSession(bob)],
  ['a new session of the same person', 2, () => startSession(ada)],
  ['a change of company', 2, () => enterCompany({ role: 'user', companyUser: elsewhere })],
])('after %s, %i records of the vault are left', (_, left, take) => {
  for (const key of ['vault_keys', 'vault_session']) localStorage.setItem(key, '{}');
  take();
  expect(Object.keys(localStorage).filter((key) => key.startsWith('vault_'))).toHaveLength(left);
});

test('a tab forgets what it keeps of somebody who signed out while it showed another site', async () => {
  sessionStorage.setItem('report_filters_payable', '{}');
  const tab = { ...sessionStorage };
  endSession();
  startSession(bob);
  sessionStorage.clear();
  Object.entries(tab).forEach((entry) => sessionStorage.setItem(...entry));
  vi.resetModules();
  await import('./session.ts');
  expect(sessionStorage.getItem('report_filters_payable')).toBeNull();
});

test('an answer belongs to the sign-in that asked for it', () => {
  const sender = currentSender();
  expect(isStillSignedIn(sender)).toBe(true);
  startSession(ada); // the same person again, but with a new session
  expect(isStillSignedIn(sender)).toBe(false);
  endSession();
  expect(isStillSignedIn(currentSender())).toBe(true); // signed by nobody
});

test('a sign-out or another company in another tab is told, a refresh there is not', () => {
  const told = vi.fn();
  const stop = onSessionChangedElsewhere(told);
  const stored = localStorage.getItem('userData');
  const change = (newValue: string | null) => {
    if (newValue === null) localStorage.removeItem('userData');
    else localStorage.setItem('userData', newValue);
    window.dispatchEvent(new StorageEvent('storage', { key: 'userData', oldValue: stored, newValue }));
  };
  change(JSON.stringify({ ...ada, access_token: 'renewed there' }));
  expect(told).not.toHaveBeenCalled();
  const sender = currentSender();
  change(JSON.stringify({ ...ada, companyUser: { id: 1101, company_id: 102 } }));
  expect(told).toHaveBeenCalledOnce();
  expect(isStillSignedIn(sender)).toBe(true);
  change(null);
  expect(told).toHaveBeenCalledTimes(2);
  stop();
});
