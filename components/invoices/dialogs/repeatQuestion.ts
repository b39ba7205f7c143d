import type { Question } from '#ui/dialogs/useAskOnce.ts';
import type { MoneyText } from '../../presentation/useMoneyText.ts';
import type { Incoming, Recorded } from './findRecorded.ts';

/** Asks whether money is another payment than the one that looks like it. `warning` is what else speaks against it. */
export const repeatQuestion = (
  { type, check_no }: Pick<Incoming, 'type' | 'check_no'>,
  { client, amount }: Recorded,
  moneyText: MoneyText,
  warning = '',
): Question => ({
  title: 'Recorded already?',
  message:
    `${type === 'check' ? 'Check' : 'Transaction'} ${check_no.trim()} of ${client} over ${moneyText(amount, 'clientRate')} is there already. Record another one?\n${warning}`.trim(),
  confirmLabel: 'Record another one',
  danger: false,
});
