// A window that hides figures holds a lock by the name of its audience. The browser frees it with the window.
import type { AppState } from '#core/store/state.ts';

type Audience = Exclude<AppState['presentationMode'], 'off'>;

const LOCK = 'presenting to ';

/** Lets windows that are opened from now on know this one's audience, until the returned function is called. */
export function presentTo(audience: Audience): () => void {
  let end = () => {};
  const ended = new Promise<void>((resolve) => (end = resolve));
  // Pages of a plain http address have no locks.
  void navigator.locks?.request(LOCK + audience, { mode: 'shared' }, () => ended);
  return end;
}

/** From whom a window hides figures now, if any does. */
export async function presentedAudience(): Promise<Audience | undefined> {
  const locks = await navigator.locks?.query();
  const names = new Set(locks?.held?.map(({ name }) => name));
  return (['worker', 'client'] as const).find((audience) => names.has(LOCK + audience));
}
