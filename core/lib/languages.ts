/** The languages of chats, by code. */
export const CHAT_LANGUAGES = [
  { code: 'en', name: 'English' },
  { code: 'es', name: 'Spanish' },
  { code: 'fr', name: 'French' },
  { code: 'de', name: 'German' },
  { code: 'pt', name: 'Portuguese' },
  { code: 'it', name: 'Italian' },
  { code: 'nl', name: 'Dutch' },
  { code: 'pl', name: 'Polish' },
  { code: 'ru', name: 'Russian' },
  { code: 'uk', name: 'Ukrainian' },
  { code: 'tr', name: 'Turkish' },
  { code: 'ar', name: 'Arabic' },
  { code: 'he', name: 'Hebrew' },
  { code: 'hi', name: 'Hindi' },
  { code: 'zh', name: 'Chinese' },
  { code: 'ja', name: 'Japanese' },
  { code: 'ko', name: 'Korean' },
  { code: 'vi', name: 'Vietnamese' },
  { code: 'th', name: 'Thai' },
  { code: 'id', name: 'Indonesian' },
  { code: 'el', name: 'Greek' },
  { code: 'sv', name: 'Swedish' },
  { code: 'ro', name: 'Romanian' },
  { code: 'cs', name: 'Czech' },
] as const;

/** A language that is not in the list is called by its code. */
export function languageName(code: string | null | undefined): string {
  if (!code) return 'English';
  return CHAT_LANGUAGES.find((language) => language.code === code)?.name ?? code;
}

/** The code of the language that the browser prefers. */
export function browserLanguage(): string {
  if (typeof navigator === 'undefined') return 'en';
  const [preferred] = [navigator.language, ...(navigator.languages ?? [])].filter(Boolean);
  return (preferred ?? 'en').split('-')[0]!.toLowerCase();
}
