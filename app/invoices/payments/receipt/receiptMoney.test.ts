/*
 * Plays typing, applying, correcting and removing through the pure money functions, without any
 * component. A small state stands in for the form, and each step returns the next one. The tests
 * pin down the sums, the text of the free field and the limits on what may be typed.
 */
import { expect, test } from 'vitest';
import {
  type EditedPart,
  fits,
  freeText,
  isFree,
  type Part,
  proposedAmount,
  sumReceipt,
  wholeOf,
} from './receiptMoney.ts';

interface State {
  readonly whole: string;
  readonly parts: readonly Part[];
  readonly edited?: EditedPart;
}
type Step = (state: State) => State;

const applied = ({ whole, parts, edited }: State) => sumReceipt(whole, parts, edited).applied;
/**
 * What is typed is the free part, so the whole takes in what is applied: 1000 typed over 1050.30
 * applied makes 2050.30.
 */
const type =
  (free: string): Step =>
  (state) => ({ ...state, whole: wholeOf(free, applied(state)) });
const apply =
  (id: number, amount: number): Step =>
  (state) => ({ ...state, parts: [{ id, amount }, ...state.parts] });
const correct =
  (id: number, typed: string): Step =>
  (state) => ({ ...state, edited: { id, typed } });
/**
 * Leaving out the edit is enough, as the part itself still has its old amount.
 */
const cancel: Step = ({ whole, parts }) => ({ whole, parts });
const keep: Step = ({ whole, parts, edited }) => ({
  whole,
  parts: parts.map((part) => (part.id === edited?.id ? { ...part, amount: Number(edited.typed) } : part)),
});
const remove =
  (id: number): Step =>
  (state) => ({ ...state, parts: state.parts.filter((part) => part.id !== id) });

test('received is applied plus free at every step, in whole cents', () => {
  // The steps build on each other, so their order matters. The correction "2050," can't be read,
  // so the part counts with its old 1050.10 there.
  const steps: readonly (readonly [Step, received: number, applied: number, field: string])[] = [
    [type('4,000.00'), 4000, 0, '4000.00'],
    [apply(1, 1050.1), 4000, 1050.1, '2949.90'],
    [apply(2, 0.2), 4000, 1050.3, '2949.70'],
    [type('1000'), 2050.3, 1050.3, '1000.00'],
    [correct(1, '1000'), 2050.3, 1000.2, '1050.10'],
    [cancel, 2050.3, 1050.3, '1000.00'],
    [correct(1, '2050.10'), 2050.3, 2050.3, '0.00'],
    [correct(1, '2050,'), 2050.3, 1050.3, '1000.00'],
    [correct(1, '50.10'), 2050.3, 50.3, '2000.00'],
    [type('0.7'), 51, 50.3, '0.70'],
    [keep, 51, 50.3, '0.70'],
    [remove(1), 51, 0.2, '50.80'],
    [type(''), 0.2, 0.2, '0.00'],
    [remove(2), 0.2, 0, '0.20'],
    [type(''), 0, 0, ''],
  ];
  let state: State = { whole: '', parts: [] };
  for (const [at, [step, received, sum, field]] of steps.entries()) {
    state = step(state);
    const sums = sumReceipt(state.whole, state.parts, state.edited);
    expect([sums.received, sums.applied, freeText(state.whole, sums)], `step ${at}`).toEqual([received, sum, field]);
    // Compared in whole cents, as sums of fractions such as 1050.1 and 0.2 needn't be exact.
    expect(Math.round(sums.received * 100)).toBe(Math.round(sums.applied * 100) + Math.round(sums.free * 100));
  }
});

test('what is no amount stays as it was typed, and nothing is counted with it', () => {
  for (const typed of ['4,000', '10.005', 'ten']) {
    const whole = wholeOf(typed, 50);
    const sums = sumReceipt(whole, [{ id: 1, amount: 50 }]);
    expect([freeText(whole, sums), sums.received, sums.applied]).toEqual([typed, NaN, 50]);
  }
});

test('no more is typed than is free, and what was too much can become less', () => {
  const parts = [{ id: 1, amount: 100 }];
  const change = (whole: string, from: string, to: string) =>
    fits(whole, parts, { id: 1, typed: from }, { id: 1, typed: to });
  expect([change('150.00', '15', '150'), change('150.00', '15', '151')]).toEqual([true, false]);
  // 100 applied of 40.00 leaves -60 free. 99 makes that -59 and passes, 101 makes it -61 and
  // doesn't.
  expect([change('40.00', '100.00', '100.0'), change('40.00', '100', '99'), change('40.00', '100', '101')]).toEqual([
    true,
    true,
    false,
  ]);
  // 700 is above both the free 600 and the former 70, so it is refused. 70 exceeds the free 60 but
  // is less than the former 700, so it may be typed.
  expect([isFree('70', '700', 600), isFree('60', '600', 600), isFree('700', '70', 60)]).toEqual([false, true, true]);
  expect([proposedAmount(400, 1000), proposedAmount(400, 250), proposedAmount(-5, 250)]).toEqual([
    '400.00',
    '250.00',
    '0.00',
  ]);
});
