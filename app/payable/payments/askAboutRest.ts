import type { MoneyText } from '#components/presentation/useMoneyText.ts';
import { askToChoose } from '#ui/dialogs/askToChoose.tsx';

/** Asks whether somebody who gets less than they earned gets the rest later, or never. */
export function askAboutRest(
  paid: number,
  earned: number,
  moneyText: MoneyText,
): Promise<'later' | 'never' | undefined> {
  return askToChoose({
    title: `Pay the other ${moneyText(earned - paid, 'workerRate')} later?`,
    message: `This time earned ${moneyText(earned, 'workerRate')}.`,
    answers: { never: 'Never pay it', later: 'Pay it later' },
  });
}
