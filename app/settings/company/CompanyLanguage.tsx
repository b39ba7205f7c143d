import { useContext, useRef, useState } from 'react';
import { changeCompanySettings } from '#core/company/changeCompanySettings.ts';
import { languageEdits } from '#core/preferences/languageEdits.ts';
import { saveSetting } from '#core/preferences/saveSetting.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { useBusyFocus } from '#ui/overlay/useBusyFocus.ts';
import { SettingsCard } from '#ui/SettingsCard.tsx';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { LanguageSelect } from '../LanguageSelect.tsx';

const TEXT =
  'The language your team works in. When someone types a chat message that looks like a different language, the composer offers to translate it into this one before sending. It never translates automatically.';

/** The language that the company's chats are held in. */
export function CompanyLanguage({ language }: { readonly language: string }) {
  const store = useContext(StoreContext)!;
  const [isSaving, setIsSaving] = useState(false);
  const area = useRef<HTMLDivElement>(null);
  useBusyFocus(area, isSaving);

  async function choose(base_language: string): Promise<void> {
    setIsSaving(true);
    const save = () => changeCompanySettings(store, { base_language });
    const answer = await saveSetting(languageEdits, { company_base_language: base_language }, save); // open chats follow
    if (answer.success) toastSuccess('Company language updated');
    else toastFailure(answer, 'Failed to update company language');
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
