import { useContext } from 'react';
import { useNavigate } from 'react-router';
import { PictureChoice } from '#components/files/upload/PictureChoice.tsx';
import type { UserData } from '#core/records/person.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { contestedText } from '#ui/forms/contestedText.ts';
import type { FieldErrors } from '#ui/forms/fieldErrors.ts';
import { FormField } from '#ui/forms/FormField.tsx';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { SpinnerOver } from '#ui/loading/SpinnerOver.tsx';
import { SettingsCard } from '#ui/SettingsCard.tsx';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastError, toastSuccess } from '#ui/toasts/toasts.ts';
import { askForPassword, passwordFault } from './askForPassword.tsx';
import { CardForm } from './CardForm.tsx';
import type { Picture } from './ProfileForms.tsx';
import { isSameAddress, saveGlobalProfile } from './saveGlobalProfile.ts';
import type { TypedField } from './useTypedField.ts';

interface GlobalProfileProps {
  readonly session: UserData;
  readonly name: TypedField;
  readonly email: TypedField;
  readonly color: string;
  readonly picture: Picture;
  /** None: it stays as it is. */
  readonly onPicture: (picture?: Picture) => void;
  readonly isBusy: boolean;
  readonly onBusy: (isBusy: boolean) => void;
}

/** Name, address and picture of the person, in all their companies. */
export function GlobalProfile({ session, name, email, color, picture, onPicture, isBusy, onBusy }: GlobalProfileProps) {
  const store = useContext(StoreContext)!;
  const navigate = useNavigate();
  const isOtherLogin = !isSameAddress(email.text, session.email);

  /** What the server says by now, or may say, can be replaced once the person has read it. */
  const readTheirs = ([field, text]: readonly [string, string]) => {
    (field === 'name' ? name : email).mayReplace(text);
    return [field, contestedText(text)];
  };
  async function save(): Promise<FieldErrors | void> {
    if (!name.text.trim()) return refuse('name', 'Name is required.');
    if (!email.text.trim()) return refuse('email', 'Email is required.');
    const send = (password?: string) =>
      saveGlobalProfile(store, { name: name.typed, email: email.typed, picture, password });
    let saving = email.typed && isOtherLogin ? undefined : await send();
    // The server may know of another address than this page, and ask all the same.
    if (!saving || passwordFault(saving)) {
      const onForgotten = () => void navigate('/forgot-password', { state: { email: session.email } });
      saving = await askForPassword({ next: email.text.trim(), former: session.email, send, onForgotten });
    }
    if (!saving) return;
    if (saving.outcome === 'contested') return Object.fromEntries(Object.entries(saving.newest).map(readTheirs));
    if (saving.outcome === 'failed') {
      if (saving.sent) Object.entries(saving.sent).forEach(readTheirs);
      const { message = 'Unknown error', errors } = saving.answer;
      toastFailure({ ...saving.answer, message: `Failed to update global profile: ${message}` }, '');
      return errors;
    }
    toastSuccess('Global profile updated successfully!');
    name.forget();
    email.forget();
    onPicture();
  }

  return (
    <SettingsCard title="🌍 Global Profile" text="These changes apply across all companies you belong to">
      <CardForm what="updating global profile" isBusy={isBusy} onBusy={onBusy} save={save}>
        <PictureChoice
          name={name.text}
          color={color}
          picture={picture.file}
          onChoose={(file) => onPicture(file && { file })}
          former={{
            address: session.companyUser?.image_url || session.image_url,
            isRemoved: picture.isRemoved ?? false,
            onRemove: (isRemoved) => onPicture(isRemoved ? { isRemoved } : undefined),
          }}
        >
          {picture.isRemoved && <p className="text-warning-ink">Photo will be removed when you save</p>}
          <p>This photo will be used across all companies</p>
        </PictureChoice>
        <div className="mt-4 grid gap-4 @lg:grid-cols-2">
          <FormField name="name" label="Full Name" required value={name.text} hint="Updates everywhere">
            {(control) => (
              <TextInput
                {...control}
                name="name"
                required
                autoComplete="name"
                placeholder="Your full name"
                value={name.text}
                onChange={({ target }) => name.type(target.value)}
              />
            )}
          </FormField>
          <FormField
            name="email"
            label="Email Address"
            required
            value={email.text}
            hint={email.typed || !isOtherLogin ? 'Primary login email' : `You sign in with ${session.email}`}
          >
            {(control) => (
              <TextInput
                {...control}
                name="email"
                type="email"
                required
                autoComplete="email"
                placeholder="you@example.com"
                value={email.text}
                onChange={({ target }) => email.type(target.value)}
              />
            )}
          </FormField>
        </div>
        <p className="mt-4 text-right">
          <button className="tlm-btn btn-primary relative max-md:w-full" disabled={isBusy} aria-busy={isBusy}>
            <SpinnerOver isBusy={isBusy}>Save Global Profile</SpinnerOver>
          </button>
        </p>
      </CardForm>
    </SettingsCard>
  );
}

function refuse(field: 'name' | 'email', reason: string): FieldErrors {
  toastError(reason);
  return { [field]: reason };
}
