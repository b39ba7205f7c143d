import { languageName } from '#core/lib/languages.ts';
import { Refusal, type Routes } from '../../call.ts';
import { preferencesOf } from '../settings/preferences.ts';
import { PHRASES } from './phrases.ts';

type Language = keyof (typeof PHRASES)[number];
const LANGUAGES: readonly Language[] = ['en', 'fr', 'es', 'de'];

export const translation: Routes = {
  // A workspace in the cloud asks a translator; this one knows a few phrases and says so of all others.
  'POST translate': {
    for: 'signed-in',
    needs: ['text', 'target_lang'],
    answer({ sent }) {
      const sentences = String(sent.text).match(/[^.!?\n]+[.!?]*/g) ?? [];
      const spoken = sentences.filter((sentence) => keyOf(sentence));
      const to = LANGUAGES.find((code) => languageName(code) === sent.target_lang);
      const from = LANGUAGES.find((code) => spoken.every((sentence) => phraseOf(sentence, code)));
      if (!to || !from || spoken.length === 0) {
        throw new Refusal(422, 'The local workspace translates a few phrases only, and this is none of them.');
      }
      return {
        translated: spoken.map((sentence) => phraseOf(sentence, from)![to]).join(' '),
        source_lang: languageName(from),
        source_lang_code: from,
      };
    },
  },

  'GET user/language-settings': {
    for: 'signed-in',
    answer: ({ records, me }) => ({
      preferred_language: preferencesOf(me, records).preferred_language,
      company_base_language: records.companies.find(({ id }) => id === me.company_id)?.settings.base_language ?? null,
    }),
  },
};

const phraseOf = (sentence: string, language: Language) =>
  PHRASES.find((phrase) => keyOf(phrase[language]) === keyOf(sentence));

/** The words of a sentence, however it is written. */
const keyOf = (sentence: string) =>
  sentence
    .toLowerCase()
    .replace(/<[^<>]*>/g, ' ')
    .replace(/[^\p{L}\p{N}]+/gu, ' ')
    .trim();
