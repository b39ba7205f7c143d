import { beforeEach, expect, test, vi } from 'vitest';
import { sampleUserData } from '#testing/samples/person.ts';
import { registerPersonalState } from './personalState.ts';
import {
  currentSender,
  endSession,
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

test('signing in or out forgets what belongs to the former person and keeps what belongs to the tab', () => {
  const clear = vi.fn();
  const takeBack = registerPersonalState(clear);
  sessionStorage.setItem('draft', 'secret');
  sessionStorage.setItem('__tlm_err_app:boom', '1');
  localStorage.setItem('lastURL', '/projects');
  endSession();
  takeBack();
  expect(clear).toHaveBeenCalledOnce();
  expect(Object.keys(sessionStorage)).toEqual(['__tlm_err_app:boom']);
  expect(localStorage.getItem('lastURL')).toBeNull();
});

test('signing in over another person forgets the places of the former one', () => {
  localStorage.setItem('lastOpenedChatId', '7');
  startSession({ ...ada, name: 'Ada L.' });
  expect(localStorage.getItem('lastOpenedChatId')).toBe('7');
  startSession({ ...ada, user_id: 2 });
  expect(localStorage.getItem('lastOpenedChatId')).toBeNull();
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
