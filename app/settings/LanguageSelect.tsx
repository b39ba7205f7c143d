import type { ComponentProps } from 'react';
import { CHAT_LANGUAGES, languageName } from '#core/lib/languages.ts';
import { SelectInput } from '#ui/forms/SelectInput.tsx';

interface LanguageSelectProps extends Omit<ComponentProps<typeof SelectInput>, 'value' | 'children'> {
  /** The code of a language, which need not be among those offered. */
  readonly value: string;
}

/** Chooses a language of chats, which is saved at once. */
export function LanguageSelect({ value, ...others }: LanguageSelectProps) {
  const isOffered = CHAT_LANGUAGES.some(({ code }) => code === value);
  return (
    <SelectInput {...others} savesAtOnce value={value}>
      {/* The browser would show the first of the others. */}
      {!isOffered && (
        <option value={value} hidden>
          {languageName(value)}
        </option>
      )}
      {CHAT_LANGUAGES.map(({ code, name }) => (
        <option key={code} value={code}>
          {name}
        </option>
      ))}
    </SelectInput>
  );
}
