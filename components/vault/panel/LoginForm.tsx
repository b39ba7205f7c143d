/*
 * Turns a stored login into the values of a form, and those back into what is saved. toForm fills
 * in what the entry lacks and gives each custom field an id. When EntryForm saves, saveLogin takes
 * off what only the form needs and checks the secret, then returns either an error under the
 * field's name or what save resolves to. Each field reports its change with its own part of the
 * values alone.
 */
import { makeUuid } from '#core/lib/makeUuid.ts';
import { TextArea } from '#ui/forms/TextArea.tsx';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { generateCode } from '../code/generateCode.ts';
import { secretIn } from '../code/secretIn.ts';
import type { LoginEntry, TypedLogin } from '../entries/entries.ts';
import { CustomFields, type TypedField } from './CustomFields.tsx';
import { EntryForm, type FormHandlers } from './EntryForm.tsx';
import { openPasswords } from './generatedPassword.ts';
import { PasswordField } from './PasswordField.tsx';
import { SecretField } from './SecretField.tsx';

const FIELD = 'px-3 py-2 text-13';
const NO_SECRET = 'This gives no code. A secret holds only the letters A to Z and the digits 2 to 7.';

/**
 * Runs on each render of LoginForm and makes new ids each time, but EntryForm takes up only the
 * first result as its state, so the ids hold while somebody types.
 */
const toForm = ({ custom_fields = [], totp_secret = '', notes = '', ...login }: LoginEntry) => ({
  label: login.label,
  username: login.username,
  ...openPasswords(login.password),
  totp_secret,
  notes,
  custom_fields: custom_fields.map((field): TypedField => ({ ...field, id: makeUuid() })),
  isPersonal: login.isPersonal,
});

export function LoginForm({ entry, save, ...handlers }: FormHandlers<TypedLogin> & { readonly entry: LoginEntry }) {
  const saveLogin = async (form: ReturnType<typeof toForm>) => {
    // The password field alone needs generated and former, so they are not saved.
    const { generated: _generated, former: _former, custom_fields, ...login } = form;
    const totp_secret = secretIn(form.totp_secret);
    // Compares with the stored text, so a login whose old secret gives no code can still be saved
    // after a change to its other fields.
    const isTyped = form.totp_secret !== (entry.totp_secret ?? '');
    // Only whether a code comes back counts. An emptied secret passes, which is how one is
    // removed. The key of the error must be the name by which SecretField asks for it.
    if (isTyped && totp_secret && !generateCode(totp_secret, 0)) return { totp_secret: NO_SECRET };
    // A field with only a key or only a value is kept; one with neither is dropped.
    const filled = custom_fields.filter(({ key, value }) => key || value);
    return save({ ...login, totp_secret, custom_fields: filled.map(({ id: _id, ...field }) => field) });
  };

  return (
    <EntryForm {...handlers} name="Login" entry={entry} initial={toForm(entry)} save={saveLogin}>
      {({ label, username, totp_secret, notes, custom_fields, ...passwords }, change) => (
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
          <PasswordField passwords={passwords} onChange={change} className={FIELD} />
          <SecretField value={totp_secret} onChange={(secret) => change({ totp_secret: secret })} className={FIELD} />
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
