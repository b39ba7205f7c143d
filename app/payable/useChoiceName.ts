import { useMoneyText } from '#components/presentation/useMoneyText.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { nameChoice, type PayableChoice } from './payableChoice.ts';

/** Gives what names a choice to the person. */
export function useChoiceName(): (choice: PayableChoice) => string {
  const { company_users: people } = useAppContext().state;
  const moneyText = useMoneyText();
  return (choice) => nameChoice(choice, people, (amount) => moneyText(amount, 'workerRate'));
}
