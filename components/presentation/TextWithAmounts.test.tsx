/*
 * Renders one sentence both as an element and as a string, and expects the two to read alike in
 * every mode.
 */
import { expect, test } from 'vitest';
import { renderInApp } from '#testing/renderInApp.tsx';
import { textOnScreen } from '#testing/textOnScreen.ts';
import { TextWithAmounts } from './TextWithAmounts.tsx';
import { useSentenceText } from './useSentenceText.ts';

function ShownAndTold({ text }: { readonly text: string }) {
  const sentenceText = useSentenceText();
  return (
    <>
      <TextWithAmounts text={text} /> | {sentenceText(text)}
    </>
  );
}

// Both modes that hide give the same text, as the kind of the amount isn't known. The count of
// invoices stays readable: only the dollar amount is masked.
test.each([
  ['off', 'Kestrel owes $8,665.00 on 3 invoices.'],
  ['client', 'Kestrel owes ••• on 3 invoices.'],
  ['worker', 'Kestrel owes ••• on 3 invoices.'],
] as const)('with presentation mode "%s", a sentence reads "%s"', (presentationMode, text) => {
  const { container } = renderInApp(<ShownAndTold text="Kestrel owes $8,665.00 on 3 invoices." />, {
    state: { presentationMode },
  });
  expect(textOnScreen(container)).toBe(`${text} | ${text}`);
});
