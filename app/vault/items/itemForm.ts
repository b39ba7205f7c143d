import { createContext } from 'react';
import { isEqualObject } from '#core/lib/equality.ts';
import type { VaultLogin } from '#core/records/vault.ts';
import type { LossWords } from '#ui/dialogs/askToDiscard.ts';
import { loginOf, type ReadableItem } from './openItems.ts';
import { createItemOnce, replaceItem, type Scope } from './storeItem.ts';

/** What is being filled in. */
export interface ItemForm {
  /** Another number for each item that is filled in. */
  readonly entry: number;
  readonly scope: Scope;
  readonly typed: VaultLogin;
  /** The shared item that it was filled from. */
  readonly source?: ReadableItem;
  /** Somebody is about to type. */
  readonly isFocused: boolean;
  readonly create: ReturnType<typeof createItemOnce>;
  readonly replace: ReturnType<typeof replaceItem>;
}

/** What is said before what was typed is given up. */
export const DISCARD: LossWords = { message: 'What you typed for this item will be lost.' };

/** An empty form, or one with what a shared item holds. */
export function newForm(
  { entry = 0, scope = 'shared' }: Partial<ItemForm> = {},
  source?: ReadableItem,
  isFocused = true,
): ItemForm {
  return {
    entry: entry + 1,
    scope: source ? 'shared' : scope,
    typed: fieldsOf(source),
    source,
    isFocused,
    create: createItemOnce(),
    replace: replaceItem(),
  };
}

/** Only the form itself reads it: no list is drawn again at each letter. */
export const ItemFormContext = createContext(newForm());

/** A copy for the person alone leaves the shared item as it is. */
export const isEditing = ({ scope, source }: ItemForm) => scope === 'shared' && source !== undefined;

/** Whether something typed would be lost with it. */
export const isChanged = ({ typed, source }: ItemForm) => !isEqualObject(typed, fieldsOf(source));

function fieldsOf(source: ReadableItem | undefined): VaultLogin {
  return loginOf((field) => source?.login[field] ?? '');
}
