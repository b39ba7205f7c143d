/*
 * Checks which notations `readHours` understands, and that it gives NaN for the rest.
 */
import { expect, test } from 'vitest';
import { readHours } from './readHours.ts';

// A lone mark is the decimal one, so "1,250" is 1.25; in "1,200.00" the comma only groups
// thousands.
test.each([
  ['', 0],
  ['1.5', 1.5],
  ['.5', 0.5],
  ['1,5', 1.5],
  ['1,250', 1.25],
  ['1,200.00', 1200],
  ['1.200,50', 1200.5],
  ['8,5E-02', 0.085],
  ['-1', -1],
  ['1:30', 1.5],
  ['1:75', 2.25],
  ['1:30:00', 1.5],
  ['-0:30', -0.5],
  ['12:30:00 AM', 0.5],
  ['2h', 2],
  ['2.5 hrs', 2.5],
  ['1 hour', 1],
  ['1h 30m', 1.5],
  ['1h30', 1.5],
  ['1 Hour 15 Minutes', 1.25],
  ['90 min', 1.5],
  ['90m', 1.5],
  ['two', NaN],
  ['2 x 45 min', NaN],
  ['3 days', NaN],
  ['1,2,3', NaN],
  ['.', NaN],
])('the cell "%s" gives %d hours', (cell, hours) => {
  // `toBe` takes NaN as equal to NaN.
  expect(readHours(cell)).toBe(hours);
});
