import { useMemo } from 'react';
import { languageEdits } from '#core/preferences/languageEdits.ts';
import { getLanguageSettings } from '#core/services/preferences.ts';
import { useSetting } from '#ui/hooks/useSetting.ts';

/** Codes of languages. */
export interface ChatLanguages {
  /** Into which the person has messages translated that they read. */
  readonly own: string;
  /** In which the company writes. */
  readonly company: string;
}

/** English until they are known. An open chat follows what is chosen in the settings beside it. */
export function useLanguageSettings(): ChatLanguages {
  const { data } = useSetting(languageEdits, getLanguageSettings);
  const company = data?.company_base_language || 'en';
  const own = data?.preferred_language || company;
  // An answer that changes nothing must not draw every message again.
  return useMemo(() => ({ own, company }), [own, company]);
}
