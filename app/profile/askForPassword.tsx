import { useId, useState } from 'react';
import { FormDialog } from '#ui/dialogs/FormDialog.tsx';
import { openDialog } from '#ui/dialogs/openDialog.ts';
import type { FieldErrors } from '#ui/forms/fieldErrors.ts';
import { TextField } from '#ui/forms/TextField.tsx';
import type { Saving } from './saveGlobalProfile.ts';

interface NewLogin {
  readonly next: string;
  readonly former: string;
  /** Saves it with the password, which may be empty. */
  readonly send: (password: string) => Promise<Saving>;
  /** Leads to where a new password is set. */
  readonly onForgotten: () => void;
}

/**
 * Asks before somebody signs in with another address, and for their password: a slip would lock them out, and whoever finds
 * their page open would have the account. Resolves to how the saving went, to nothing when the person cancels.
 */
export async function askForPassword(login: NewLogin): Promise<Saving | undefined> {
  let saving: Saving | undefined;
  await openDialog((close) => <PasswordDialog {...login} onSent={(sent) => (saving = sent)} close={close} />);
  return saving;
}

/** What the server says of the password, if that is why it saved nothing. */
export function passwordFault(saving: Saving): FieldErrors | undefined {
  const { current_password } = (saving.outcome === 'failed' && saving.answer.errors) || {};
  return current_password && { current_password };
}

interface PasswordDialogProps extends NewLogin {
  readonly onSent: (saving: Saving) => void;
  readonly close: () => void;
}

function PasswordDialog({ next, former, send, onForgotten, onSent, close }: PasswordDialogProps) {
  const textId = useId();
  const [password, setPassword] = useState('');

  async function save() {
    const saving = await send(password);
    const errors = passwordFault(saving);
    if (errors) return { errors };
    onSent(saving);
    close();
  }

  return (
    <FormDialog
      title="Sign in with another address?"
      describedBy={textId}
      className="w-[440px]"
      isChanged={false}
      onClose={close}
      save={save}
      saveLabel="Use this address"
      savesOnEnter={password !== ''} // the Enter that opened it may be pressed too long
    >
      <p id={textId} className="wrap-anywhere text-ink-2">
        {next} takes the place of {former}, which will no longer sign you in. If the new address isn't yours, you can't
        get back in, not even with a new password.
      </p>
      <div className="grid">
        <TextField
          name="current_password"
          label="Current password"
          placeholder="Enter password"
          hint="Leave it empty if you have none, since you sign in with Google."
          type="password"
          autoComplete="current-password"
          isFocused
          value={password}
          onChange={setPassword}
          className="col-start-1 row-start-1"
        />
        <button
          type="button"
          className="tlm-target col-start-1 row-start-1 self-start justify-self-end text-12 leading-5 text-primary-ink hover:underline"
          onClick={() => {
            close();
            onForgotten();
          }}
        >
          Forgot Password ?
        </button>
      </div>
    </FormDialog>
  );
}
