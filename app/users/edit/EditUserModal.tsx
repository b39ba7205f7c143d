/*
 * Shows the dialog for editing one member. The outer component decides whether it is open and for
 * whom; the inner one takes the form from `useMemberForm` and draws a field for each value. Small
 * helpers build the props of the fields from a name in `MemberForm`, so that label, value and
 * change handler all refer to the same entry. Saving, the draft and the check for changes come
 * from the hook and are handed on to `FormDialog`.
 */
import { usePresentationMode } from '#components/presentation/usePresentationMode.ts';
import { counted } from '#core/lib/counted.ts';
import { CSS_COLOR_NAMES } from '#core/lib/cssColors.ts';
import type { CompanyUser } from '#core/records/person.ts';
import { FormDialog } from '#ui/dialogs/FormDialog.tsx';
import { FULL_ON_PHONES } from '#ui/dialogs/fullOnPhones.ts';
import { FormField } from '#ui/forms/FormField.tsx';
import { SelectInput } from '#ui/forms/SelectInput.tsx';
import { TextField } from '#ui/forms/TextField.tsx';
import { ZoneSelect } from '#ui/forms/ZoneSelect.tsx';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';
import { ColorOptions } from './ColorOptions.tsx';
import { LABELS, type MemberForm, ROLES, STATUSES } from './memberForm.ts';
import { useMemberForm } from './useMemberForm.ts';

/**
 * The outer component keeps `member` for itself and passes the rest on. Beyond `people` and
 * `onClose`, the callbacks go to `useMemberForm` untouched, as `steps`.
 */
interface EditUserModalProps {
  /** As everybody knows them by now; none while it is closed. */
  readonly member: CompanyUser | undefined;
  /** Those whose colours are marked as theirs. */
  readonly people: readonly CompanyUser[];
  readonly onClose: () => void;
  /** Takes the changes in, and closes the dialog. */
  readonly onUpdated: (member: CompanyUser) => void;
  /** Loads the members anew. */
  readonly reload: () => unknown;
}

/** Changes what the company knows of a member. */
export function EditUserModal({ member, ...props }: EditUserModalProps) {
  // The key ties the form's state to one person. Another member mounts a new dialog with its own
  // form, while fresh data for the same member leaves the dialog mounted and doesn't throw away
  // what was typed.
  return (
    <FadeOut isOpen={member !== undefined} ms={300}>
      {member && <EditUserDialog key={member.id} {...props} member={member} />}
    </FadeOut>
  );
}

function EditUserDialog({ member, people, onClose, ...steps }: EditUserModalProps & { readonly member: CompanyUser }) {
  // These hide the rate and the multiplier for a presentation. Only the inputs are left out;
  // nothing here changes their values in the form.
  const { hideWorkerRates, hideProfit } = usePresentationMode();
  const { form, change, draft, isChanged, save } = useMemberForm(member, steps);

  /** Nobody signs in as one. */
  const isVendor = member.user_role === 'worker';
  /** A colour without a name can't be chosen again: it stays until there is another one. */
  const unnamed = CSS_COLOR_NAMES.some((name) => name === member.color) ? '' : (member.color ?? '');

  // What every kind of field shares. The name is a key of the form, so a misspelt one doesn't
  // compile.
  const field = (name: keyof MemberForm) => ({ name, label: LABELS[name], value: form[name] });
  // Adds what a text input needs. The result is spread first, so attributes written after it, such
  // as `type` or `inputMode`, add to it or override it.
  const text = (name: keyof MemberForm) => ({
    ...field(name),
    autoComplete: 'off',
    // Passes on just the one entry that changed, under its own name. The text goes in as typed,
    // also for the rate and the multiplier; nothing is parsed here.
    onChange: (typed: string) => change({ [name]: typed }),
  });
  // Builds a select for the role or the status. If the member's value isn't among the choices, it
  // is added as an option of its own, or as "—" when empty. Without that the browser would show
  // the first choice as though it were the member's. Only the role is marked as required. The
  // status gets a hint once "inactive" is chosen: 1 open task gives "1 open task stays with
  // them.", and 0 gives none.
  const choice = (name: 'user_role' | 'status', choices: typeof ROLES | typeof STATUSES, hint?: string) => (
    <FormField {...field(name)} required={name === 'user_role'} {...(hint && { hint })}>
      {(control) => (
        <SelectInput {...control} value={form[name]} onChange={({ target }) => change({ [name]: target.value })}>
          {choices.every(([value]) => value !== form[name]) && <option value={form[name]}>{form[name] || '—'}</option>}
          {choices.map(([value, label]) => (
            <option key={value} value={value}>
              {label}
            </option>
          ))}
        </SelectInput>
      )}
    </FormField>
  );

  // The empty colour option means going back, not always clearing. If the member has "#12ab34",
  // which is no colour name, picking a named one and then "Select Color" restores "#12ab34". For a
  // member whose colour is in the list, `unnamed` is empty and the same step clears it. The
  // sign-in hint is left out for vendors, who have none. When both the rate and the multiplier are
  // hidden, their grid is empty and `empty:hidden` removes it, so that it leaves no gap between
  // the fields.
  return (
    <FormDialog
      title="Edit User"
      className={`w-[560px] tlm-card-fields ${FULL_ON_PHONES}`}
      isChanged={isChanged}
      draft={draft}
      onClose={onClose}
      save={save}
      saveLabel="Update"
      failureText="Failed to update user info."
    >
      <TextField {...text('name')} required isFocused />
      <TextField
        {...text('email')}
        required
        type="email"
        hint={isVendor ? undefined : 'Changes no sign-in: that address stands under their Profile.'}
      />
      {choice('user_role', ROLES)}
      {choice('status', STATUSES, form.status === 'inactive' ? describeTasks(member.task_stats.total) : undefined)}
      <TextField {...text('aliases')} />
      <div className="grid gap-4 empty:hidden sm:grid-cols-2">
        {!hideWorkerRates && <TextField {...text('default_user_rate')} inputMode="decimal" />}
        {!hideProfit && (
          <TextField
            {...text('default_multiplier')}
            inputMode="decimal"
            placeholder="1.00"
            hint="Applied to invoice duration (hours × multiplier). Default 1.00."
          />
        )}
      </div>
      <TextField {...text('address')} />
      <TextField {...text('phone')} type="tel" />
      <FormField {...field('color')}>
        {(control) => (
          <SelectInput
            {...control}
            value={form.color}
            onChange={({ target }) => change({ color: target.value || unnamed })}
          >
            <ColorOptions people={people} />
          </SelectInput>
        )}
      </FormField>
      <FormField {...field('timezone')}>
        {(control) => (
          <ZoneSelect
            {...control}
            none="Select Timezone"
            value={form.timezone}
            onChange={({ target }) => change({ timezone: target.value })}
          />
        )}
      </FormField>
    </FormDialog>
  );
}

/** 0 also stands for what the server doesn't say. */
const describeTasks = (open: number) =>
  open > 0 ? `${counted(open, 'open task')} ${open === 1 ? 'stays' : 'stay'} with them.` : undefined;
