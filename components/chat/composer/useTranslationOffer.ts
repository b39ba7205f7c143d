/*
 * Guesses the language of a typed text and, if it differs from the company's, offers a translation
 * that replaces the text in the field. follow() takes in each change and guesses after a pause;
 * the guess leads to the offer, and accepting that runs translate(). An emptied field goes to
 * end(), which resets everything.
 */
import { useState, type RefObject } from 'react';
import { detectTextLanguage } from '#core/lib/detectTextLanguage.ts';
import { languageName } from '#core/lib/languages.ts';
import { translateText } from '#core/services/chats.ts';
import { useDebouncedCallback } from '#ui/hooks/useDebouncedCallback.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { useChat } from '../chatContext.ts';
import { editField } from './editField.ts';

/** Offers to translate a text that somebody types in another language than the company's. */
export function useTranslationOffer(field: RefObject<HTMLTextAreaElement | null>) {
  const { company } = useChat().languages;
  const [language, setLanguage] = useState<{ readonly code: string; readonly name: string }>();
  const [isDismissed, setIsDismissed] = useState(false);
  const [isTranslating, setIsTranslating] = useState(false);
  const guess = useDebouncedCallback((text: string) => {
    const { code, name, reliable } = detectTextLanguage(text);
    // An unreliable guess withdraws an earlier offer as well.
    setLanguage(reliable && code !== company ? { code, name } : undefined);
  }, 800);

  /** When nothing is left to translate. */
  function end() {
    guess.cancel();
    setLanguage(undefined);
    setIsDismissed(false);
  }

  async function translate() {
    const text = field.current?.value ?? '';
    if (isTranslating || !text.trim()) return;
    setIsTranslating(true);
    const answer = await translateText({ text: text.trim(), target_lang: languageName(company) });
    setIsTranslating(false);
    const input = field.current;
    // The field is read again after the wait. If it has gone, its value is undefined, which
    // differs from the text too, so this also ends here.
    if (input?.value !== text) return; // what was typed since counts
    if (!answer.success || !answer.translated) {
      toastFailure(answer, "Couldn't translate your message");
      return;
    }
    const { translated } = answer;
    editField(input, { start: 0, end: text.length, inserted: translated, caret: translated.length });
    // A guess still waiting out its 800 ms would set the language again.
    guess.cancel();
    setLanguage(undefined);
    // Stays set until end() runs, so further typing behind the translation brings no new offer.
    setIsDismissed(true);
  }

  return {
    /** None while there is nothing to offer. */
    offer:
      language && !isDismissed
        ? {
            text: `Looks like ${language.name} — translate to ${languageName(company)}?`,
            isTranslating,
            onTranslate: translate,
            onDismiss: () => setIsDismissed(true),
          }
        : undefined,
    /** For each change of the text. */
    follow: (text: string) => (text.trim() ? guess(text) : end()),
    end,
  };
}
