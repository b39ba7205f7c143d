/** What the browser keeps of this machine, whoever works on it, and what `session.ts` removes: the session and the vault. */
const STAYS_IN_BROWSER =
  /^(theme|tallowmere_device_id|dismissedTipIds|emojiRainSeen:.+|task-branch-.+|.+_width|userData|vault_.+)$/;
/** What a tab keeps of itself. */
const STAYS_IN_TAB = /^(tlm:openOverlays|__tlm_err_.+|unpublished:.+)$/;

/** Names the person, in one of their companies, to whom everything else belongs, also after their session has expired. */
const OWNER = 'storedFor';

/** Whose things this browser keeps; null: nobody's. */
export function storedFor(): string | null {
  return ownerOf(() => localStorage);
}

/** Removes what is kept for anybody else, or for another company of this person. */
export function storeOnlyFor(owner: string): void {
  handOver(() => localStorage, STAYS_IN_BROWSER, owner);
  handOver(() => sessionStorage, STAYS_IN_TAB, owner);
}

/** Removes all that is kept for whoever it is. */
export function forgetStored(): void {
  forget(() => localStorage, STAYS_IN_BROWSER);
  forget(() => sessionStorage, STAYS_IN_TAB);
}

/** Removes what the vault keeps, which a person has in all their companies. */
export function forgetVault(): void {
  forget(() => localStorage, /^(?!vault_)/);
}

/** Removes what this tab alone still keeps for somebody: they signed out in another tab, or while this one was away. */
export function followOwner(): void {
  handOver(() => sessionStorage, STAYS_IN_TAB, storedFor());
}

function handOver(storage: () => Storage, stays: RegExp, owner: string | null): void {
  if (ownerOf(storage) === owner) return;
  forget(storage, stays);
  try {
    if (owner !== null) storage().setItem(OWNER, owner);
  } catch {
    // Storage is full or refused: the next visit begins without what this one leaves.
  }
}

function forget(storage: () => Storage, stays: RegExp): void {
  try {
    for (const key of Object.keys(storage())) if (!stays.test(key)) storage().removeItem(key);
  } catch {
    // Storage is refused, so nothing is in it.
  }
}

function ownerOf(storage: () => Storage): string | null {
  try {
    return storage().getItem(OWNER);
  } catch {
    return null;
  }
}
