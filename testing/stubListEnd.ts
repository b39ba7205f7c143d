import { act } from '@testing-library/react';
import { vi } from 'vitest';

/** Stands in for the browser's look at what is in view. Returns what brings the end of a list there, if it is watched. */
export function stubListEnd(): () => Promise<void> {
  const watched = new Set<() => void>();
  class Observer {
    readonly #reach: () => void;
    constructor(notify: (entries: readonly { readonly isIntersecting: boolean }[]) => void) {
      this.#reach = () => notify([{ isIntersecting: false }, { isIntersecting: true }]); // what a busy browser has seen since
    }
    observe() {
      watched.add(this.#reach);
    }
    disconnect() {
      watched.delete(this.#reach);
    }
  }
  vi.stubGlobal('IntersectionObserver', Observer);
  return () => act(async () => watched.forEach((reach) => reach()));
}
