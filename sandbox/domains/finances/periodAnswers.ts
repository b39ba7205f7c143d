import type { Routes } from '../../call.ts';
import { breakEven } from './breakEven.ts';
import { moneyFlow } from './moneyFlow.ts';
import { monthlyPnl } from './monthlyPnl.ts';
import { monthPace } from './monthPace.ts';

/** What the company's money did in a month. */
export const periodAnswers: Routes = {
  'GET finances/this-month': { for: 'owners', answer: monthPace },
  'GET finances/break-even': { for: 'owners', answer: breakEven },
  'GET finances/monthly-pnl': { for: 'owners', answer: monthlyPnl },
  'GET finances/wheres-the-money': { for: 'owners', answer: moneyFlow },
};
