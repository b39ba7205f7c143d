import { useState } from 'react';
import { repeatable } from '#core/api/repeatable.ts';
import { sameId } from '#core/lib/sameId.ts';
import { tellOtherWindows } from '#core/preferences/saveSetting.ts';
import type { SessionCompanyUser } from '#core/records/person.ts';
import { setFeedReviewCycle } from '#core/services/preferences.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import type { FieldErrors } from '#ui/forms/fieldErrors.ts';
import { FormField } from '#ui/forms/FormField.tsx';
import { KeptFieldsNotice } from '#ui/forms/KeptFieldsNotice.tsx';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { useUnsavedChangesGuard } from '#ui/hooks/useUnsavedChangesGuard.ts';
import { SpinnerOver } from '#ui/loading/SpinnerOver.tsx';
import { SettingsCard } from '#ui/SettingsCard.tsx';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { CardForm } from './CardForm.tsx';
import { REVIEW_CYCLE } from './useNewestMember.ts';
import { useTypedField } from './useTypedField.ts';

const TEXT =
  'Your my-tasks Feed spreads older backlog tasks across a review cycle so you only see a daily slice to clean up, not the whole pile. This sets how many business days that cycle lasts — a longer cycle means fewer tasks per day. Leave blank to use the default of 63 business days (about three months).';

/** Over how many days the person reviews their old tasks. */
export function FeedCycle({ member }: { readonly member: Partial<SessionCompanyUser> }) {
  const { batch, setItemFn } = useAppContext();
  const stored = member.feed_review_cycle_business_days;
  const days = useTypedField('Business days', String(stored ?? ''));
  const [isSaving, setIsSaving] = useState(false);
  useUnsavedChangesGuard(days.typed !== undefined, undefined, false, days.forget);
  /** An untouched field would delete what the server has. */
  const isUnknown = stored === undefined && !days.typed;

  async function save(): Promise<FieldErrors | void> {
    const answer = await repeatable(() => setFeedReviewCycle(days.text));
    if (!answer.success) {
      toastFailure(answer, 'Failed to save. Please try again.');
      return answer.errors && { days: answer.errors.business_days };
    }
    const { business_days = Number(days.text) || null } = answer; // it may come without
    const cycle = { feed_review_cycle_business_days: business_days };
    batch(() => {
      setItemFn('company_users', (all) => all.map((one) => (sameId(one.id, member.id) ? { ...one, ...cycle } : one)));
      setItemFn('userData', (session) => session && { ...session, companyUser: { ...session.companyUser, ...cycle } });
    });
    tellOtherWindows(REVIEW_CYCLE);
    days.forget();
    toastSuccess('Feed review cycle saved!');
  }

  return (
    <SettingsCard title="Feed review cycle" text={TEXT}>
      <CardForm what="saving feed review cycle" isBusy={isSaving} onBusy={setIsSaving} save={save}>
        <KeptFieldsNotice fields={[days]} isBusy={isSaving} />
        <FormField
          name="days"
          label="Business days"
          value={days.text}
          hint={
            isUnknown ? "What you have set in this company isn't known here. Type a number to replace it." : undefined
          }
        >
          {(control) => (
            <span className="flex gap-2">
              <TextInput
                {...control}
                name="days"
                type="number"
                min={1}
                max={365}
                placeholder="63"
                className="tlm-num w-30"
                value={days.text}
                onChange={({ target }) => days.type(target.value)}
              />
              <button
                className="tlm-btn btn-secondary relative self-center"
                disabled={isSaving || isUnknown}
                aria-busy={isSaving}
              >
                <SpinnerOver isBusy={isSaving}>Save</SpinnerOver>
              </button>
            </span>
          )}
        </FormField>
      </CardForm>
    </SettingsCard>
  );
}
