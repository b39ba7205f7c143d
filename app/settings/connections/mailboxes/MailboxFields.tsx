/*
 * Draws the two halves of the mailbox form, one for reading mail and one for sending it. Neither
 * half keeps state: values come in through `form`, and a field hands back only the part it
 * changes, for the owner to merge. The password takes a way of its own through `onPassword`, apart
 * from the draft that holds the rest. The checks are not made here; text that is no valid port can
 * stand in a field until the form is saved or tested.
 */
import { TriangleAlert } from 'lucide-react';
import { Checkbox } from '#ui/forms/Checkbox.tsx';
import { FormField } from '#ui/forms/FormField.tsx';
import { SelectInput } from '#ui/forms/SelectInput.tsx';
import { TextField } from '#ui/forms/TextField.tsx';
import { LABELS, type MailboxForm } from './mailboxForm.ts';

interface FieldsProps {
  /**
   * Ports are text in here, so that an empty or half-typed one can be shown as it is.
   */
  readonly form: MailboxForm;
  /**
   * Gets just the changed part, such as `{ port: '993' }`. The type leaves the password out, so
   * that it cannot slip into the draft, which outlives the page.
   */
  readonly onChange: (changes: Partial<Omit<MailboxForm, 'password'>>) => void;
}

interface ReadingFieldsProps extends FieldsProps {
  /**
   * Only chooses the note at the password: if one is saved but does not do for the typed settings,
   * the note says that it is needed again.
   */
  readonly hasSavedPassword: boolean;
  /** It holds for what is typed, too. */
  readonly keepsPassword: boolean;
  /**
   * Separate from `onChange`, because the owner keeps the password in memory only.
   */
  readonly onPassword: (password: string) => void;
}

const GRID = 'grid grid-cols-6 gap-3';
const WHOLE = 'col-span-full';
const HALF = 'col-span-full @md:col-span-3';
const HELP = 'text-12 leading-[18px] text-ink-3';

/** How the mailbox is read. */
export function ReadingFields({ form, hasSavedPassword, keepsPassword, onChange, onPassword }: ReadingFieldsProps) {
  // The password field has three states. Saved and still fitting: it may stay blank. Saved but not
  // fitting the typed settings: it must be typed again. None saved: there is no note. The dots are
  // a placeholder and the value is only what was typed, so they say nothing about the stored
  // password. The `status` element around the SSL warning stays in the page while empty, so that
  // screen readers notice when the warning appears in it.
  return (
    <div className={GRID}>
      <TextField
        name="host"
        label={LABELS.host}
        className="col-span-4"
        placeholder="imap.example.com"
        isFocused
        maxLength={255}
        value={form.host}
        onChange={(host) => onChange({ host })}
      />
      <TextField
        name="port"
        label={LABELS.port}
        className="col-span-2"
        placeholder="993"
        inputMode="numeric"
        value={form.port}
        onChange={(port) => onChange({ port })}
      />
      <TextField
        name="username"
        label={LABELS.username}
        className={HALF}
        placeholder="you@example.com"
        inputMode="email"
        autoComplete="off"
        maxLength={255}
        value={form.username}
        onChange={(username) => onChange({ username })}
      />
      <TextField
        name="label"
        label={LABELS.label}
        note="(optional)"
        className={HALF}
        placeholder="Work Gmail"
        maxLength={100}
        value={form.label}
        onChange={(label) => onChange({ label })}
      />
      <TextField
        name="password"
        label="App-password"
        note={
          keepsPassword
            ? '(a password is saved — leave blank to keep it)'
            : hasSavedPassword
              ? '(needed again for these settings)'
              : undefined
        }
        className={WHOLE}
        placeholder={keepsPassword ? '••••••••• (saved)' : 'app-specific password'}
        hint="Use an app-specific password if your provider requires one (Gmail, Fastmail, etc.). We never display it back to you."
        isMasked
        maxLength={1024}
        value={form.password}
        onChange={onPassword}
      />
      <div className={WHOLE}>
        <label className="flex min-h-6 items-center gap-2">
          <Checkbox checked={form.use_ssl} onChange={({ target }) => onChange({ use_ssl: target.checked })} />
          {LABELS.use_ssl}
        </label>
        <div role="status">
          {!form.use_ssl && (
            <p className="tlm-notice is-warning mt-2">
              <TriangleAlert className="tlm-i" />
              Without SSL/TLS your app-password travels unprotected: whoever sits on the way can read it.
            </p>
          )}
        </div>
      </div>
    </div>
  );
}

/** The server through which it sends as well, if any. */
export function SendingFields({ form, onChange }: FieldsProps) {
  // The outgoing host decides whether any of this counts: without one, even a port of `x` is let
  // through and no settings for sending are sent. With a host and a blank port, 587 is sent. The
  // list of encryptions gives a plain string, so whatever is not `ssl` becomes `tls`, which keeps
  // to the two values the form knows. Choosing one leaves the typed port as it is. The legend
  // floats so that it sits inside the box instead of on its border, and the paragraph after it has
  // to clear that float.
  return (
    <fieldset className="mt-4 border-t border-line pt-3">
      <legend className="float-left w-full font-semibold">Let this mailbox send too</legend>
      <p className={`clear-both mb-3 ${HELP}`}>
        Optional. Fill this in and follow-up sequences can go out from this address, so replies land here rather than
        somewhere you have to remember to check. Leave it blank and the mailbox is only read. Most providers use the
        same password for both.
      </p>
      <div className={GRID}>
        <TextField
          name="smtp_host"
          label={LABELS.smtp_host}
          className={HALF}
          placeholder="smtp.example.com"
          value={form.smtp_host}
          onChange={(smtp_host) => onChange({ smtp_host })}
        />
        <TextField
          name="smtp_port"
          label="Port"
          className="col-span-2 @md:col-span-1"
          placeholder="587"
          inputMode="numeric"
          value={form.smtp_port}
          onChange={(smtp_port) => onChange({ smtp_port })}
        />
        <FormField
          name="smtp_encryption"
          label={LABELS.smtp_encryption}
          className="col-span-4 @md:col-span-2"
          value={form.smtp_encryption}
        >
          {(control) => (
            <SelectInput
              {...control}
              value={form.smtp_encryption}
              onChange={({ target }) => onChange({ smtp_encryption: target.value === 'ssl' ? 'ssl' : 'tls' })}
            >
              <option value="tls">TLS (587)</option>
              <option value="ssl">SSL (465)</option>
            </SelectInput>
          )}
        </FormField>
        <TextField
          name="from_name"
          label={LABELS.from_name}
          className={WHOLE}
          placeholder="Your name"
          value={form.from_name}
          onChange={(from_name) => onChange({ from_name })}
        />
        <TextField
          name="signature"
          label={LABELS.signature}
          className={WHOLE}
          placeholder={'Ada Park\nPark Studio\npark.example'}
          hint="Added to the end of every sequence email sent from this mailbox, so it is not retyped into each one. Web and email addresses become links on their own. Keep it to a few lines: on a short email, a logo and a row of icons turn a note you wrote into something that reads as marketing."
          rows={4}
          maxLength={1000}
          value={form.signature}
          onChange={(signature) => onChange({ signature })}
        />
      </div>
    </fieldset>
  );
}
