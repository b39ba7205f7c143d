import { useEffect, useMemo, useState } from 'react';
import { getLanguageSettings } from '#core/services/preferences.ts';

/** Codes of languages. */
export interface ChatLanguages {
  /** Into which the person has messages translated that they read. */
  readonly own: string;
  /** In which the company writes. */
  readonly company: string;
}

/** Asks once, however long the chat stays open. English until that is answered, and when it is not. */
export function useLanguageSettings(): ChatLanguages {
  const [settings, setSettings] = useState<{ preferred?: string | null; base?: string | null }>({});
  useEffect(() => {
    let isOpen = true;
    void getLanguageSettings().then((answer) => {
      if (!isOpen || !answer.success) return;
      setSettings({ preferred: answer.preferred_language, base: answer.company_base_language });
    });
    return () => {
      isOpen = false;
    };
  }, []);
  const company = settings.base || 'en';
  const own = settings.preferred || company;
  // An answer that changes nothing must not draw every message again.
  return useMemo(() => ({ own, company }), [own, company]);
}
