import type { CategoryChoice } from '#core/services/expenses.ts';
import { askForText } from '#ui/dialogs/askForText.tsx';
import type { Refusal } from '#ui/forms/refusal.ts';
import { newCategory } from '../changes/categoryChoice.ts';

/** Asks for the name of a new category. The dialog stays, with the name, until `save` has worked. */
export async function askForCategory(save: (choice: CategoryChoice) => Promise<Refusal | void>): Promise<void> {
  await askForText({
    title: 'New category',
    label: 'Name',
    save: async (typed) => {
      const name = typed.trim();
      return name ? save(newCategory(name)) : { errors: { text: ['Enter a name.'] } };
    },
  });
}
