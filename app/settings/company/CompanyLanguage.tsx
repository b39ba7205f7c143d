import { useRef, useState } from 'react';
import { useBusyFocus } from '#ui/overlay/useBusyFocus.ts';
import { SettingsCard } from '#ui/SettingsCard.tsx';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { LanguageSelect } from '../LanguageSelect.tsx';
import { useCompanySetting } from './useCompanySetting.ts';

const TEXT =
  'The language your team works in. When someone types a chat message that looks like a different language, the composer offers to translate it into this one before sending. It never translates automatically.';

/** The language that the company's chats are held in. */
export function CompanyLanguage({ language }: { readonly language: string }) {
  const { save } = useCompanySetting('Failed to update company language');
  const [isSaving, setIsSaving] = useState(false);
  const area = useRef<HTMLDivElement>(null);
  useBusyFocus(area, isSaving);

  async function choose(base_language: string): Promise<void> {
    setIsSaving(true);
    if (await save({ base_language })) toastSuccess('Company language updated');
    setIsSaving(false);
  }

  return (
    <SettingsCard title="Company language" text={TEXT}>
      <div ref={area} tabIndex={-1} className="outline-none">
        <LanguageSelect
          aria-label="Company language"
          value={language}
          disabled={isSaving}
          onChange={({ target }) => void choose(target.value)}
        />
      </div>
    </SettingsCard>
  );
}
