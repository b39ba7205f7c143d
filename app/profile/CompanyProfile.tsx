import { RefreshCw } from 'lucide-react';
import { useRef } from 'react';
import { repeatable } from '#core/api/repeatable.ts';
import { unusedColor } from '#core/lib/unusedColor.ts';
import type { CompanyUser } from '#core/records/person.ts';
import { updateCompanyUser } from '#core/services/members.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { ColorSwatches } from '#ui/forms/ColorSwatches.tsx';
import type { FieldErrors } from '#ui/forms/fieldErrors.ts';
import { FormField } from '#ui/forms/FormField.tsx';
import { SpinnerOver } from '#ui/loading/SpinnerOver.tsx';
import { SettingsCard } from '#ui/SettingsCard.tsx';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastError, toastSuccess } from '#ui/toasts/toasts.ts';
import { CardForm } from './CardForm.tsx';
import type { TypedField } from './useTypedField.ts';

interface CompanyProfileProps {
  /** Of the person as a member. */
  readonly id: CompanyUser['id'] | undefined;
  readonly company: string;
  readonly name: string;
  readonly color: TypedField;
  readonly isBusy: boolean;
  readonly onBusy: (isBusy: boolean) => void;
}

/** The colour of the person in this company. */
export function CompanyProfile({ id, company, name, color, isBusy, onBusy }: CompanyProfileProps) {
  const { getItem, updateItem } = useAppContext();

  const offered = useRef<readonly Pick<CompanyUser, 'color'>[]>([]);
  const generate = () => {
    if (name.trim().length < 2) return;
    const colleagues = getItem('company_users').filter((member) => member.id !== id);
    const free = unusedColor(name, colleagues);
    const isCrowded = colleagues.some((member) => member.color?.toUpperCase() === free); // each colour is somebody's
    const before = [...offered.current, { color: color.text }];
    const next = unusedColor(name, [...(isCrowded ? [] : colleagues), ...before]);
    offered.current = before.some((one) => one.color === next) ? [] : before; // all were offered: it begins anew
    color.type(next);
  };
  async function save(): Promise<FieldErrors | void> {
    if (!id) return toastError('Unable to update company settings. Please try logging in again.');
    if (!/^#[\da-f]{6}$/i.test(color.text)) return { color: 'Write it as # and six digits, or choose one.' };
    const answer = await repeatable(() => updateCompanyUser(id, { color: color.text }));
    if (!answer.success) return toastFailure(answer, 'Failed to update company settings. Please try again.');
    updateItem('company_users', answer.company_user); // the session follows
    color.forget();
    toastSuccess('Company settings updated successfully!');
  }

  return (
    <SettingsCard
      title="🏢 Company Settings"
      text={`These settings are specific to ${company}. Changes here apply only to your profile within this company`}
    >
      <CardForm what="updating company settings" isBusy={isBusy} onBusy={onBusy} save={save}>
        <FormField
          name="color"
          label="Avatar Color"
          value={color.text}
          hint="Choose a color for this company only. You can have different colors for each company"
        >
          {(control) => <ColorSwatches {...control} label="Avatar Color" value={color.text} onChange={color.type} />}
        </FormField>
        <p className="mt-4 flex flex-wrap justify-end gap-2">
          <button type="button" className="tlm-btn btn-ghost max-md:w-full" onClick={generate}>
            <RefreshCw className="tlm-i" />
            Generate new color
          </button>
          <button className="tlm-btn btn-secondary relative max-md:w-full" disabled={isBusy} aria-busy={isBusy}>
            <SpinnerOver isBusy={isBusy}>Save Company Settings</SpinnerOver>
          </button>
        </p>
      </CardForm>
    </SettingsCard>
  );
}
