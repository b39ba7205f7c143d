import { languageEdits } from '#core/preferences/languageEdits.ts';
import type { BotCounting, ChatEmailDelays } from '#core/records/settings.ts';
import { getBotMessageCounting, getChatEmailDelays, getLanguageSettings } from '#core/services/preferences.ts';
import { Edits } from '#core/store/edits.ts';
import { useSetting } from '#ui/hooks/useSetting.ts';

const delayEdits = new Edits<ChatEmailDelays>('chat email delays');
const botEdits = new Edits<BotCounting>('bot message counting');

/** How chats reach the person, loaded whenever the section is opened. */
export const useChatPreferences = () => ({
  delays: useSetting(delayEdits, getChatEmailDelays),
  bots: useSetting(botEdits, getBotMessageCounting),
  languages: useSetting(languageEdits, getLanguageSettings),
});
