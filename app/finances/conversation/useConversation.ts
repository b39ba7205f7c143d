import { useState } from 'react';
import { makeUuid } from '#core/lib/makeUuid.ts';
import { placeOf } from '#core/session/unsentKinds.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { useSignalUntilLeft } from '#ui/hooks/useSignalUntilLeft.ts';
import { type Exchange, OWN_WORDS } from './exchange.ts';
import type { Outcome } from './outcome.ts';

/** Where the person types a question. It stays there until it is answered. */
export const QUESTION = placeOf('financeQuestion');

/** What was asked since the page was opened, the oldest first. Each answer finds its question, however late it comes. */
export function useConversation() {
  const [exchanges, setExchanges] = useState<readonly Exchange[]>([]);
  const signalUntilLeft = useSignalUntilLeft();

  const settle = (id: Exchange['id'], outcome?: Outcome) =>
    setExchanges((all) => all.map((one) => (one.id === id ? { ...one, outcome } : one)));

  async function send({ id, key, question, ask }: Exchange): Promise<void> {
    const signal = signalUntilLeft();
    const typed = unsentTexts.now().get(QUESTION)?.text.trim();
    if (key === OWN_WORDS && (!typed || typed === question)) unsentTexts.keep(QUESTION, { text: question });
    const outcome = await ask();
    if (signal.aborted || !outcome) return;
    if ('words' in outcome) unsentTexts.remove(QUESTION, question);
    settle(id, outcome);
  }

  return {
    exchanges,
    ask(asked: Pick<Exchange, 'key' | 'question' | 'ask'>) {
      const exchange = { ...asked, id: makeUuid() };
      setExchanges((all) => [...all, exchange]);
      void send(exchange);
    },
    /** Sends a question again that has failed. */
    retry(exchange: Exchange) {
      settle(exchange.id);
      void send(exchange);
    },
  };
}
