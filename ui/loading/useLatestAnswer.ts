import { type RefObject, useCallback, useEffect, useLayoutEffect, useRef } from 'react';
import type { ServiceFailure } from '#core/records/result.ts';

/** Apart from the effects below, which would hold what an earlier `send` knew for as long as the key stays. */
function useLatest<Value>(value: Value): RefObject<Value> {
  const latest = useRef(value);
  useLayoutEffect(() => void (latest.current = value));
  return latest;
}

/** Where changes never pause, an answer that lacks the latest is better than none. */
const MOST_ATTEMPTS = 5;

/**
 * Sends a request at once, for each new key, and whenever `ask` is called; without a key it waits. A newer request,
 * another key and the end of the component abort the one under way: only the latest answer is taken. Where the answer
 * to the first key is known already, it waits for the next.
 */
export function useLatestAnswer<Answer extends { readonly success: true }, Wish = undefined>(
  key: string | undefined,
  send: (signal: AbortSignal, wish: Wish | undefined) => Promise<Answer | ServiceFailure>,
  take: (answer: Answer | ServiceFailure, wish: Wish | undefined) => void,
  isKnown = false,
) {
  const latest = useLatest({ key, send, take });
  const underWay = useRef<AbortController>(undefined);
  const changes = useRef(0);

  const ask = useCallback(
    async (wish?: Wish) => {
      const asked = latest.current.key;
      if (asked === undefined) return;
      underWay.current?.abort();
      const { signal } = (underWay.current = new AbortController());
      let answer: Answer | ServiceFailure;
      let known: number;
      let attempts = 0;
      do {
        attempts++;
        known = changes.current;
        try {
          answer = await latest.current.send(signal, wish);
        } catch (error) {
          if (!signal.aborted) console.error('[Loading] A request failed:', error);
          answer = { success: false };
        }
        if (signal.aborted || asked !== latest.current.key) return;
      } while (answer.success && known !== changes.current && attempts < MOST_ATTEMPTS);
      if (answer.success || !answer.signedOut) latest.current.take(answer, wish);
    },
    [latest],
  );

  const knownKey = useRef(isKnown ? key : undefined);
  useEffect(() => {
    if (key !== knownKey.current) {
      knownKey.current = undefined;
      void ask();
    }
    return () => underWay.current?.abort();
  }, [key, ask]);

  /**
   * What is known under a key has changed here. An answer under way may be older, so it is dropped and asked for once
   * more. Says whether that key is still the present one.
   */
  const outdate = useCallback(
    (changedKey: string | undefined) => {
      changes.current++;
      return changedKey === latest.current.key;
    },
    [latest],
  );
  return { ask, outdate };
}
