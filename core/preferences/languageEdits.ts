import type { LanguageSettings } from '../records/settings.ts';
import { Edits } from '../store/edits.ts';

/** Another language that the person has chosen for translations, and the server has not answered for yet. */
export const languageEdits = new Edits<LanguageSettings>('language settings');
