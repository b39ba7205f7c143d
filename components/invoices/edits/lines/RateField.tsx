/*
 * Edits an hourly rate for saved lines and new rows alike, or shows it without a field while
 * client rates are hidden.
 */
import type { ReactNode } from 'react';
import { usePresentationMode } from '#components/presentation/usePresentationMode.ts';
import { findMoneyError, readAmount, totalToDecimal } from '#core/lib/money.ts';
import { EditableCell } from '#ui/forms/EditableCell.tsx';
import type { Refusal } from '#ui/forms/refusal.ts';
import { InvoiceMoney } from '../../document/InvoiceMoney.tsx';

interface RateFieldProps {
  readonly subject: string;
  /** Dollars an hour. */
  readonly rate: number;
  /**
   * What stands in the cell while nobody types; money by default, a bare number for new rows. It
   * is left out while rates are hidden.
   */
  readonly content?: ReactNode;
  readonly save: (rate: number, from: number) => Promise<Refusal | void>;
}

/** What an hour costs, to be changed; not while an owner hides it from those who look at the screen. */
export function RateField({ subject, rate, content = <InvoiceMoney amount={rate} />, save }: RateFieldProps) {
  const { hideClientRates } = usePresentationMode();
  // Comes before the editable cell, so that no typing can begin while rates are hidden.
  if (hideClientRates) return <InvoiceMoney amount={rate} />;
  return (
    <EditableCell
      label="Rate"
      subject={subject}
      value={rate}
      text={totalToDecimal(rate, false)}
      content={content}
      read={readAmount}
      findError={findMoneyError}
      save={save}
      failureText="Couldn't save the rate. Try again."
      className="tlm-quiet-input tlm-target tlm-num"
    />
  );
}
