import { totalToDecimal } from '#core/lib/money.ts';
import { PRESENTATION_MASK, usePresentationMode } from '../../presentation/usePresentationMode.ts';

/** Gives what writes down pay in dollars, but for an audience that must not see it. */
export function usePayText(): (pay: number) => string {
  const { hideWorkerRates } = usePresentationMode();
  return (pay) => (hideWorkerRates ? PRESENTATION_MASK : totalToDecimal(pay));
}
