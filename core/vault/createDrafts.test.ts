/*
 * Checks what a lock keeps of the forms and when that is dropped again. Real key pairs are used,
 * so opening a draft with the wrong one really fails.
 */
import { expect, test, vi } from 'vitest';
import { generateKeyPair } from '../lib/vault/vaultCrypto.ts';
import { createDrafts, type Draft } from './createDrafts.ts';

const [mine, theirs] = [generateKeyPair(), generateKeyPair()];

test('what is typed is sealed for its owner alone, whatever the other forms do', () => {
  vi.spyOn(console, 'warn').mockReturnValue();
  const drafts = createDrafts();
  // This comes first on purpose: forms are read in the order they were added, and its error must
  // not keep "new login" from being sealed.
  drafts.keep('broken', () => {
    throw new Error('Heron');
  });
  drafts.keep('untouched', () => undefined);
  drafts.keep('left', () => ({ typed: {} }))();
  drafts.keep('new login', () => ({ typed: { password: 'Heron' } }));
  drafts.seal(mine);
  expect(['broken', 'untouched', 'left', 'new login'].map((place) => drafts.open(place, mine))).toEqual([
    undefined,
    undefined,
    undefined,
    { password: 'Heron' },
  ]);
  expect(drafts.open('new login', theirs)).toBeUndefined();
});

test.each([true, false])('what was on its way as the vault was locked (saved: %s)', async (isSaved) => {
  const drafts = createDrafts();
  const draft: Draft = { typed: { password: 'Heron' }, saving: Promise.resolve(isSaved) };
  drafts.keep('new login', () => draft);
  drafts.seal(mine);
  await draft.saving;
  // Sealed at the lock in both cases, the draft goes once it turns out to be saved.
  expect(drafts.areThere()).toBe(!isSaved);
});
