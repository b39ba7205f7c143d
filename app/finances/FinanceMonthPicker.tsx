import type { FunctionComponent } from 'react';

interface FinanceMonthPickerProps {
  /** "YYYY-MM"; empty for the present month. */
  readonly value: string;
  readonly onChange: (month: string) => void;
  readonly disabled?: boolean;
  /** Of the select, for who doesn't see the word before it. */
  readonly label: string;
}

/** This month, and the three before it. */
export const FinanceMonthPicker: FunctionComponent<FinanceMonthPickerProps> = () => null;
