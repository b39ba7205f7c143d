/*
 * Checks both ways in which an amount reaches the screen, as an element and as plain text, in each
 * presentation mode. The mode is switched in the store while the component stays mounted.
 */
import { act } from '@testing-library/react';
import { expect, test } from 'vitest';
import type { MoneyKind } from '#core/records/amount.ts';
import { renderHookInApp, renderInApp } from '#testing/renderInApp.tsx';
import { textOnScreen } from '#testing/textOnScreen.ts';
import { Money } from './Money.tsx';
import { useMoneyText } from './useMoneyText.ts';

const KINDS: readonly MoneyKind[] = ['clientRate', 'workerRate', 'profit'];

function Amounts() {
  const moneyText = useMoneyText();
  // The index is the amount, so $0.00, $1.00 and $2.00 tell the three kinds apart in the results.
  return KINDS.map((kind, at) => (
    <p key={kind} title={moneyText(1234.5, kind, 'plain')}>
      <Money amount={at} rate={null} kind={kind} />
    </p>
  ));
}

test('each audience sees its amounts alone on the screen, and paper shows all', () => {
  const { store, container } = renderInApp(<Amounts />);
  const lines = [...container.querySelectorAll('p')];
  const seen = (['off', 'client', 'worker'] as const).map((mode) => {
    act(() => store.setItem('presentationMode', mode));
    // `textContent` also holds the copy meant for paper. A hidden line has the mask in front of
    // it, which the pattern skips by starting at the dollar sign.
    expect(lines.map((line) => /\$.*/.exec(line.textContent)?.[0])).toEqual(['$0.00 (—)', '$1.00 (—)', '$2.00 (—)']);
    return lines.map((line) => `${textOnScreen(line)} ${line.title}`);
  });
  expect(seen).toEqual([
    ['$0.00 (—) $1234.50', '$1.00 (—) $1234.50', '$2.00 (—) $1234.50'],
    ['$0.00 (—) $1234.50', '••• •••', '••• •••'],
    ['••• •••', '$1.00 (—) $1234.50', '••• •••'],
  ]);
});

test('what a long job tells at its end is hidden from those who look at the screen by then', () => {
  const { store, result } = renderHookInApp(useMoneyText);
  // Taken before the mode changes and called after it, so the function must look up the mode at
  // each call.
  const { current: moneyText } = result;
  act(() => store.setItem('presentationMode', 'worker'));
  expect([moneyText(5, 'clientRate'), moneyText(5, 'workerRate')]).toEqual(['•••', '$5.00']);
});
