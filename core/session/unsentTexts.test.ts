import { beforeEach, expect, test, vi } from 'vitest';
import { sampleUserData } from '#testing/samples/person.ts';
import { startSession } from './session.ts';
import { unsentTexts } from './unsentTexts.ts';

beforeEach(() => startSession(sampleUserData()));

const closesUnasked = () => window.dispatchEvent(new Event('beforeunload', { cancelable: true }));

test('a text is kept field by field, until the server has its latest words', () => {
  unsentTexts.keep('note 7', { text: 'Call', from: 'C' });
  unsentTexts.keep('note 7', { sent: 'Call' });
  unsentTexts.keep('note 7', { text: 'Call Sam' });
  unsentTexts.remove('note 7', 'Call');
  expect([...unsentTexts.now()]).toEqual([['note 7', { text: 'Call Sam', from: 'C', sent: 'Call' }]]);
  unsentTexts.remove('note 7', 'Call Sam');
  unsentTexts.keep('note 7', { sent: 'Call Sam' }); // told late by another window
  expect(unsentTexts.now().size).toBe(0);
});

test('where nothing can be stored, closing the window is asked about', async () => {
  vi.stubGlobal('indexedDB', undefined);
  unsentTexts.keep('chat 5', { text: 'Hi' });
  await vi.waitFor(() => expect(closesUnasked()).toBe(false));
  unsentTexts.remove('chat 5');
  expect(closesUnasked()).toBe(true);
});
