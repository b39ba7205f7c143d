import type { LanguageSettings } from '../records/settings.ts';
import { Edits } from '../store/edits.ts';

/** Another language that was chosen for chats, by the person or the company, and the server has not answered for yet. */
export const languageEdits = new Edits<LanguageSettings>('language settings');
