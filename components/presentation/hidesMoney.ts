import type { MoneyKind } from '#core/records/amount.ts';
import { isOwner } from '#core/session/role.ts';
import type { AppState } from '#core/store/state.ts';

const HIDDEN: Readonly<Record<AppState['presentationMode'], readonly MoneyKind[]>> = {
  off: [],
  client: ['workerRate', 'profit'],
  worker: ['clientRate', 'profit'],
};

/** Whether an owner hides such amounts from those who look at the screen, too. */
export function hidesMoney(
  kind: MoneyKind,
  { userData, presentationMode }: Pick<AppState, 'userData' | 'presentationMode'>,
): boolean {
  return isOwner(userData) && HIDDEN[presentationMode].includes(kind);
}
