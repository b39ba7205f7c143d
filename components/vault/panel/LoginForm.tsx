import { WandSparkles } from 'lucide-react';
import { makeUuid } from '#core/lib/makeUuid.ts';
import { useVault } from '#core/vault/useVault.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { MaskedInput } from '#ui/forms/MaskedInput.tsx';
import { TextArea } from '#ui/forms/TextArea.tsx';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { secretIn } from '../code/secretIn.ts';
import type { LoginEntry, TypedLogin } from '../entries/entries.ts';
import { CustomFields, type TypedField } from './CustomFields.tsx';
import { EntryForm, type FormHandlers } from './EntryForm.tsx';

const FIELD = 'px-3 py-2 text-13';

const toForm = ({ custom_fields = [], totp_secret = '', notes = '', ...login }: LoginEntry) => ({
  label: login.label,
  username: login.username,
  password: login.password,
  totp_secret,
  notes,
  custom_fields: custom_fields.map((field): TypedField => ({ ...field, id: makeUuid() })),
  isPersonal: login.isPersonal,
});

export function LoginForm({ entry, save, ...handlers }: FormHandlers<TypedLogin> & { readonly entry: LoginEntry }) {
  const { generatePassword } = useVault();
  const saveLogin = ({ custom_fields, totp_secret, ...login }: ReturnType<typeof toForm>) => {
    const filled = custom_fields.filter(({ key, value }) => key || value);
    return save({
      ...login,
      totp_secret: secretIn(totp_secret),
      custom_fields: filled.map(({ id: _id, ...field }) => field),
    });
  };

  return (
    <EntryForm {...handlers} name="Login" initial={toForm(entry)} save={saveLogin}>
      {({ label, username, password, totp_secret, notes, custom_fields }, change) => (
        <>
          <TextInput
            isFocused
            aria-label="Label (e.g., Admin, API Key)"
            placeholder="Label (e.g., Admin, API Key)"
            className={FIELD}
            value={label}
            onChange={({ target }) => change({ label: target.value })}
          />
          <TextInput
            aria-label="Username"
            placeholder="Username"
            autoComplete="off"
            autoCapitalize="none"
            className={FIELD}
            value={username}
            onChange={({ target }) => change({ username: target.value })}
          />
          <div className="col-span-full">
            <MaskedInput
              aria-label="Password"
              placeholder="Password"
              className={FIELD}
              value={password}
              onChange={({ target }) => change({ password: target.value })}
            >
              <IconButton
                Icon={WandSparkles}
                label="Generate password"
                onClick={() => change({ password: generatePassword() })}
              />
            </MaskedInput>
            {password && <PasswordStrength password={password} />}
          </div>
          <MaskedInput
            secret="TOTP secret"
            aria-label="TOTP Secret (Base32)"
            placeholder="TOTP Secret (Base32)"
            className={FIELD}
            value={totp_secret}
            onChange={({ target }) => change({ totp_secret: target.value })}
          />
          <TextArea
            rows={2}
            aria-label="Notes"
            placeholder="Notes"
            className={`field-sizing-content max-h-50 min-h-14 ${FIELD}`}
            value={notes}
            onChange={({ target }) => change({ notes: target.value })}
          />
          <CustomFields
            fields={custom_fields}
            onChange={(fields) => change({ custom_fields: fields })}
            className={FIELD}
          />
        </>
      )}
    </EntryForm>
  );
}

function PasswordStrength({ password }: { readonly password: string }) {
  const strength = useVault().calculatePasswordStrength(password);
  const colour = strength > 60 ? 'bg-emerald-500' : strength > 30 ? 'bg-yellow-500' : 'bg-red-500';
  return (
    <div
      role="meter"
      aria-label="Password strength"
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={strength}
      className="tlm-meter mt-1"
    >
      <i className={colour} style={{ width: `${strength}%` }} />
    </div>
  );
}
