import { useMemo, useState } from 'react';
import { languageEdits } from '#core/preferences/languageEdits.ts';
import { getLanguageSettings } from '#core/services/preferences.ts';
import { useSelect } from '#core/store/useAppContext.ts';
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
  const ofCompany = useSelect('companySettings', ({ base_language }) => base_language);
  const [before] = useState(ofCompany);
  const company = (ofCompany === before ? data?.company_base_language : ofCompany) || 'en';
  const own = data?.preferred_language || company;
  // An answer that changes nothing must not draw every message again.
  return useMemo(() => ({ own, company }), [own, company]);
}
