import { expect, test } from 'vitest';
import { renderHookInApp } from '#testing/renderInApp.tsx';
import { wordsOf } from '#ui/forms/formChanges.ts';
import { useMaskedParts } from './useMaskedParts.ts';

const FORM = { name: 'Care plan', rate: '95', commission: '10' };
const PARTS = [
  { label: 'Name', fields: ['name'] },
  { label: 'Price', fields: ['rate'], words: ({ rate }: typeof FORM) => `$${rate}/hr` },
  { label: 'Commission', fields: ['commission'] },
] as const;
const KINDS = { rate: 'clientRate', commission: 'profit' } as const;

test.each([
  ['off', ['Care plan', '$95/hr', '10']],
  ['client', ['Care plan', '$95/hr', '•••']],
  ['worker', ['Care plan', '•••', '•••']],
] as const)('with presentation mode "%s", typed words read %o', (presentationMode, words) => {
  const { result } = renderHookInApp(() => useMaskedParts<typeof FORM>(PARTS, KINDS), { state: { presentationMode } });
  expect(result.current.map((part) => wordsOf(part, FORM))).toEqual(words);
});
