import { useCallback } from 'react';
import type { TimesheetPayment } from '#core/records/timesheetPayment.ts';
import { useAppContext } from '#core/store/useAppContext.ts';

/** `payment` is what the server says of it by now; none when it is deleted. */
export type TakePayment = (id: TimesheetPayment['id'], payment: TimesheetPayment | undefined) => void;

/** Puts a payment in its place in the list. One that was listed for another choice than the present one isn't added. */
export function useTakePayment(): TakePayment {
  const { setItemFn } = useAppContext();
  return useCallback(
    (id, payment) =>
      setItemFn('payments', (payments) => payments.flatMap((listed) => (listed.id === id ? (payment ?? []) : listed))),
    [setItemFn],
  );
}
