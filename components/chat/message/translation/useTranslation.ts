import { useSyncExternalStore } from 'react';
import { languageName } from '#core/lib/languages.ts';
import type { ChatMessage } from '#core/records/chat.ts';
import { translateText } from '#core/services/chats.ts';
import { useChat } from '../../chatContext.ts';

/** A received message in the reader's language, or what is known of it. */
export interface Translation {
  /** The text that was translated. Once the message says something else, its translation counts no more. */
  readonly of: string;
  readonly isShown: boolean;
  readonly text?: string;
  /** The language of the message, by its name; empty when it is not known. */
  readonly from?: string;
  readonly error?: string;
}

/** The translation of a message, which stays as long as the chat is open, and the press that asks for it. */
export function useTranslation({ id, message }: Pick<ChatMessage, 'id' | 'message'>) {
  const { memory, languages } = useChat();
  const { translations } = memory;
  const language = languageName(languages.own);
  const known = useSyncExternalStore(translations.subscribe, () => translations.now().get(id));
  const translation = known?.of === message ? known : undefined;

  /** What is asked for meanwhile, because the message has changed, is another request. */
  async function ask(): Promise<void> {
    const asked: Translation = { of: message, isShown: true };
    translations.set([id, asked]);
    const answer = await translateText({ text: message, target_lang: language });
    if (translations.now().get(id) !== asked) return;
    const found = answer.success
      ? { text: answer.translated, from: answer.source_lang }
      : { error: answer.message || "Couldn't translate" };
    translations.set([id, { ...asked, ...found }]);
  }

  return {
    translation,
    /** Into which it is translated, for the button. */
    language,
    /** Translates the message; afterwards shows or hides what came of it. */
    toggle() {
      if (translation?.text !== undefined) translations.set([id, { ...translation, isShown: !translation.isShown }]);
      else if (!translation || translation.error !== undefined) void ask();
    },
  };
}
