import { createContext } from 'react';
import { inThisPage, type Unanswered } from '#core/api/createOnce.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import type { Project } from '#core/records/project.ts';
import type { VaultLogin } from '#core/records/vault.ts';
import type { LossWords } from '#ui/dialogs/askToDiscard.ts';
import { loginOf, type ReadableItem } from './openItems.ts';
import { createItemOnce, type NewItem, replaceItem, type Scope } from './storeItem.ts';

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
  readonly unanswered: Unanswered<NewItem>;
  readonly create: ReturnType<typeof createItemOnce>;
  /** The blobs with which it has tried to replace its source. */
  readonly sentBefore: Set<string>;
  readonly replace: ReturnType<typeof replaceItem>;
}

/** What is said before what was typed is given up. */
export const DISCARD: LossWords = { message: 'What you typed for this item will be lost.' };

/** What is kept of a form through a lock. */
export interface ItemDraft extends Pick<ItemForm, 'scope' | 'typed' | 'source'> {
  readonly projectId: Project['id'];
  readonly unanswered?: NewItem | undefined;
  readonly sentBefore: readonly string[];
}
export const DRAFT_PLACE = "item of a project's vault";

/** An empty form, or one with what a shared item holds. */
export function newForm(
  { entry = 0, scope = 'shared' }: Partial<ItemForm> = {},
  source?: ReadableItem,
  isFocused = true,
): ItemForm {
  const unanswered = inThisPage<NewItem>();
  const sentBefore = new Set<string>();
  return {
    entry: entry + 1,
    scope: source ? 'shared' : scope,
    typed: fieldsOf(source),
    source,
    isFocused,
    unanswered,
    create: createItemOnce(unanswered),
    sentBefore,
    replace: replaceItem(sentBefore),
  };
}

/** The form as a lock has found it. */
export function reopenForm({ scope, typed, source, unanswered: sent, sentBefore }: ItemDraft): ItemForm {
  const unanswered = inThisPage(sent);
  const form = newForm(undefined, undefined, false);
  for (const blob of sentBefore) form.sentBefore.add(blob);
  return { ...form, scope, typed, source, unanswered, create: createItemOnce(unanswered) };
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
