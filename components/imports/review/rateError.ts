import { cellText } from './cellText.ts';

/** What is wrong with a rate as it stands in a cell. None is none. */
export function rateError(cell: unknown): string | undefined {
  const text = cellText(cell).trim();
  const isRate = text === '' || (/^-?\d+(\.\d+)?$/.test(text) && Number(text) >= 0);
  return isRate ? undefined : 'Must be a number ≥ 0';
}
