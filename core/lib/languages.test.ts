/*
 * Checks the names of language codes and the code taken from a browser's settings.
 */
import { expect, test, vi } from 'vitest';
import { browserLanguage, languageName } from './languages.ts';

test.each([
  ['uk', 'Ukrainian'],
  ['fa', 'fa'],
  ['', 'English'],
  [null, 'English'],
])('the language %j is called %s', (code, name) => expect(languageName(code)).toBe(name));

test.each([
  [{ language: 'pt-BR', languages: ['en'] }, 'pt'],
  [{ language: '', languages: ['DE-at'] }, 'de'],
  [{ language: '', languages: [] }, 'en'],
  [undefined, 'en'],
])('a browser with %j prefers %s', (navigator, code) => {
  // Stubbed as undefined, `navigator` passes for missing, since `typeof` reads the same.
  vi.stubGlobal('navigator', navigator);
  expect(browserLanguage()).toBe(code);
  vi.unstubAllGlobals();
});
