/*
 * Checks the guess by script first, then by small words, and when it has to be called unreliable.
 */
import { expect, test } from 'vitest';
import { detectTextLanguage } from './detectTextLanguage.ts';

// "que de la" scores three in Spanish and in French, and the earlier wins. Seven characters are
// too few.
test.each([
  ['hola gracias por favor', 'es'],
  ['que de la', 'es'],
  ["Est-ce que c'est pour vous, s’il vous plaît ?", 'fr'],
  ['Ich habe das nicht, danke', 'de'],
  ['Nie, to jest dla Ciebie', 'pl'],
  ['Thanks, de la Cruz will call', 'en'],
  ['港の地図です、はい', 'ja'],
  ['地图上的标记重叠了', 'zh'],
  ['地图 (map) done', 'zh'],
  ['Привет всем', 'ru'],
  ['Її немає тут', 'uk'],
  ['Harbour pins overlap', 'en', false],
  ['地图上的标记重', '', false],
  ['Bonjour merci', '', false],
  ['12 / 34 / 56', '', false],
])('%s: %s', (text, code, reliable = true) => {
  expect(detectTextLanguage(text)).toMatchObject({ code, reliable });
});
