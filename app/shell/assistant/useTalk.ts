import { useEffect, useState } from 'react';
import { isUnreachable } from '#core/api/isUnanswered.ts';
import { getWebUrl } from '#core/lib/links.ts';
import { type AssistantMessage, askSupport } from '#core/services/support.ts';
import { claimText } from '#core/session/textLocks.ts';
import { placeOf } from '#core/session/unsentKinds.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { conversationOfTicket } from './useTicket.ts';

/** How many earlier messages the assistant is reminded of. */
const REMEMBERED = 10;
const NO_ANSWER = "Sorry — I couldn't answer that. You can talk to a person and someone will help.";
const NOT_THERE = 'The assistant is unavailable right now. You can talk to a person and someone will help.';

export const QUESTION = placeOf('assistantQuestion');
const unanswered = unsentTexts.sent(QUESTION);

/** What was said since the page was loaded, the oldest first. */
export function useTalk() {
  const [messages, setMessages] = useState(conversationOfTicket);
  const [isThinking, setIsThinking] = useState(false);
  const add = (message: AssistantMessage) => setMessages((all) => [...all, message]);

  // An earlier page has ended before the answer was there, unless another window still waits for it.
  useEffect(() => {
    const claim = claimText(QUESTION);
    void claim.isOurs.then((isOurs) => {
      const [asked, typed] = [unanswered.now(), unsentTexts.now().get(QUESTION)?.text];
      if (isOurs && asked) {
        unsentTexts.keep(QUESTION, { text: [asked, typed].filter(Boolean).join('\n'), sent: undefined });
      }
      claim.release();
    });
  }, []);

  async function ask(question: string): Promise<void> {
    unsentTexts.keep(QUESTION, { text: '', sent: question });
    add({ role: 'user', content: question });
    setIsThinking(true);
    const claim = claimText(QUESTION);
    const answer = await askSupport({ question, url: getWebUrl(location.hash), history: messages.slice(-REMEMBERED) });
    claim.release();
    setIsThinking(false);
    if (answer.success || !isUnreachable(answer)) unanswered.set(undefined); // a page that ends gets no answer either
    const suggest = answer.suggestTicket || null;
    if (answer.success) say(answer.answer, suggest);
    else if (!answer.signedOut) say(isUnreachable(answer) ? NOT_THERE : answer.message || NO_ANSWER, suggest);
  }
  const say = (content: string, suggest: AssistantMessage['suggest'] = null) =>
    add({ role: 'assistant', content, suggest });

  return { messages, isThinking, ask, say };
}
