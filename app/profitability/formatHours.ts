import { roundUp } from '#core/lib/money.ts';

/** Hours with one decimal; a half goes up, also where a number comes out a hair below it. */
export const formatHours = (hours: number) => roundUp(hours, 1).toFixed(1);
