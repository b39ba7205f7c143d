import { appliedParts, isWaiting } from './appliedParts.ts';
import { toastTakenBack } from './toastTakenBack.ts';

/** Takes back what no open page is going to save, and tells the person. */
export const takeBackLeftParts = (isLeaving: boolean): Promise<void> =>
  appliedParts.takeBackLeft(isLeaving, (outcomes) => toastTakenBack(outcomes.filter((outcome) => !isWaiting(outcome))));
