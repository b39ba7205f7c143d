import type { VaultItem, VaultLogin } from '#core/records/vault.ts';

export interface OpenItem extends VaultItem {
  /** With all that was sealed, also what this client does not know. None when it did not open. */
  readonly login: VaultLogin | undefined;
}

export type ReadableItem = OpenItem & { readonly login: VaultLogin };

export const isReadable = (item: OpenItem): item is ReadableItem => item.login !== undefined;

export const BLANK_LOGIN: VaultLogin = { name: '', username: '', password: '', url: '', notes: '' };
const FIELDS = Object.keys(BLANK_LOGIN) as (keyof VaultLogin)[];

/** Opens each item by itself, so that a broken one keeps none of the others back. */
export function openItems(items: readonly VaultItem[], open: (item: VaultItem) => unknown): readonly OpenItem[] {
  return items.map((item) => {
    try {
      return { ...item, login: readLogin(open(item)) };
    } catch {
      return { ...item, login: undefined };
    }
  });
}

/** The fields of the form, of a login that may hold more. */
export function formFields(login: VaultLogin): VaultLogin {
  return Object.fromEntries(FIELDS.map((field) => [field, login[field]])) as unknown as VaultLogin;
}

/** Nothing for what is no login: shown as an empty one, it could be saved over. */
function readLogin(content: unknown): VaultLogin | undefined {
  if (typeof content !== 'object' || content === null || Array.isArray(content)) return undefined;
  const sealed = content as Partial<VaultLogin>;
  const fields = FIELDS.map((field) => [field, sealed[field] ?? ''] as const);
  if (fields.some(([, value]) => typeof value !== 'string')) return undefined;
  return { ...sealed, ...(Object.fromEntries(fields) as unknown as VaultLogin) };
}
