/*
 * Draws the select for the language of translated chat messages. The parent passes the whole
 * setting with its data, loading flag and save function. A choice is saved at once and its result
 * told in a toast, while the select follows the data and keeps no value of its own.
 */
import { useId } from 'react';
import { browserLanguage } from '#core/lib/languages.ts';
import type { LanguageSettings } from '#core/records/settings.ts';
import { setPreferredLanguage } from '#core/services/preferences.ts';
import type { SettingState } from '#ui/hooks/useSetting.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { LanguageSelect } from '../LanguageSelect.tsx';

/** Into which language the person has messages translated. */
export function ChatTranslationLanguageSection({ languages }: { readonly languages: SettingState<LanguageSettings> }) {
  const id = useId();
  const { data, isLoading, save } = languages;
  // The person's choice comes first, then the company's base language, then the browser's. An
  // empty string is passed over like a missing value: with '' and 'de' the select shows de. Before
  // anything is loaded the browser's language is shown, in a disabled select.
  const shown = data?.preferred_language || data?.company_base_language || browserLanguage();

  async function choose(code: string) {
    const answer = await save({ preferred_language: code }, () => setPreferredLanguage(code));
    if (answer.success) toastSuccess('Chat translation language updated');
    else toastFailure(answer, "Couldn't update your language");
  }

  return (
    <div className="flex flex-wrap items-center gap-x-3 gap-y-2 border-t border-line py-2.5">
      <div className="flex-1 basis-72">
        <label htmlFor={id} className="font-medium">
          Chat translation language
        </label>
        <p className="text-12 leading-[18px] text-ink-3">
          The language chat messages are translated into when you click Translate on a message. Translation happens only
          when you ask for it.
        </p>
      </div>
      <LanguageSelect
        id={id}
        size="sm"
        className="w-45 max-md:w-full"
        disabled={isLoading}
        value={shown}
        onChange={({ target }) => void choose(target.value)}
      />
    </div>
  );
}
