import { useContext } from 'react';
import { loadCompanySettings } from '#core/company/changeCompanySettings.ts';
import { languageEdits } from '#core/preferences/languageEdits.ts';
import type { BotCounting, ChatEmailDelays } from '#core/records/settings.ts';
import { getBotMessageCounting, getChatEmailDelays, getLanguageSettings } from '#core/services/preferences.ts';
import { isOwner } from '#core/session/role.ts';
import { Edits } from '#core/store/edits.ts';
import { StoreContext, useSelect } from '#core/store/useAppContext.ts';
import { useSetting } from '#ui/hooks/useSetting.ts';
import { useRequest } from '#ui/loading/useRequest.ts';

const delayEdits = new Edits<ChatEmailDelays>('chat email delays');
const botEdits = new Edits<BotCounting>('bot message counting');

/** How chats reach the person, and for owners everybody. It is loaded whenever the section is opened. */
export function useChatPreferences() {
  const store = useContext(StoreContext)!;
  const mayDecideForAll = useSelect('userData', isOwner);
  return {
    /** Its answer stands in the store; not for others. */
    company: useRequest(mayDecideForAll ? 'company settings' : undefined, (signal) =>
      loadCompanySettings(store, signal),
    ),
    delays: useSetting(delayEdits, getChatEmailDelays),
    bots: useSetting(botEdits, getBotMessageCounting),
    languages: useSetting(languageEdits, getLanguageSettings),
    mayDecideForAll,
  };
}
