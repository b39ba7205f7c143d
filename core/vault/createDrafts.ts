import { decryptWithPrivateKey, encryptWithPublicKey, type PublicKeyBox } from '../lib/vault/vaultCrypto.ts';
import type { OpenKeys } from './createKeyring.ts';

/** What somebody is typing in a form of the vault. */
export interface Draft<Typed extends object = object> {
  /** Comes back as JSON does. */
  readonly typed: Typed;
  /** While it is being saved: resolves to whether it was. */
  readonly saving?: Promise<boolean> | undefined;
}

type SealedDraft = PublicKeyBox & { readonly ephemeralPublicKey: string };

/** Keeps what was typed in the forms of the vault while that is locked: in memory alone, sealed with the person's own key. */
export function createDrafts() {
  const forms = new Map<string, () => Draft | undefined>();
  const sealed = new Map<string, SealedDraft>();

  return {
    /** Has a lock keep what `read` gives then. Returns the end of it. */
    keep(place: string, read: () => Draft | undefined): () => void {
      forms.set(place, read);
      return () => void (forms.get(place) === read && forms.delete(place));
    },

    /** To be called while the forms are still there. Nothing that goes wrong may hold up the lock. */
    seal({ publicKey }: OpenKeys): void {
      for (const [place, read] of forms) {
        try {
          const draft = read();
          if (!draft) continue;
          const box = encryptWithPublicKey(draft.typed, publicKey) as SealedDraft;
          sealed.set(place, box);
          void draft.saving?.then((isSaved) => isSaved && sealed.get(place) === box && sealed.delete(place));
        } catch {
          console.warn('What was typed could not be sealed');
        }
      }
    },

    /** Nothing for keys that are new since then. */
    open(place: string, { privateKey }: OpenKeys): unknown {
      const box = sealed.get(place);
      try {
        return box && decryptWithPrivateKey(box, privateKey, box.ephemeralPublicKey);
      } catch {
        return undefined;
      }
    },

    drop: (place: string) => void sealed.delete(place),
    dropAll: () => sealed.clear(),
    areThere: () => sealed.size > 0,
  };
}
